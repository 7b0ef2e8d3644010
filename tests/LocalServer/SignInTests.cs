/*
 * Checks how signing in to a platform's game service decides whom the player plays as. Phone plays
 * the platform and gives a fixed status, or none until the test supplies it; a StubServer says
 * which device holds the account. Authenticate reports its end through a callback, so the tests
 * run the engine and count or await that call.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>On a platform that has a game service.</summary>
public sealed class SignInTests : ServerFixture
{
    [Theory]
    [InlineData(SignInStatus.UiSignInRequired, true, "", false)]
    [InlineData(SignInStatus.NetworkError, true, "Error signing in: NetworkError", false)]
    [InlineData(SignInStatus.Success, true, "", true)]
    [InlineData(SignInStatus.Success, false, "", true)]
    public void An_account_is_played_on_one_device_at_a_time(SignInStatus status, bool isHere, string told, bool playsAccount)
    {
        // The first request asks who holds the account: this device, or "phone", which leads to
        // the question below. The one ending in True takes it over, and the answer then names this
        // device.
        using var server = new StubServer(asked => asked switch
        {
            "PUT sociallogin/False" => (200, $$"""{"PlayerId": "account", "DeviceId": "{{(isHere ? Client.DeviceId : "phone")}}", "DeviceName": "Old phone"}"""),
            "PUT sociallogin/True" => (200, $$"""{"PlayerId": "account", "DeviceId": "{{Client.DeviceId}}"}"""),
            "POST auth/token" => (200, "\"token\""),
            _ => (200, "1"),
        });
        Client.SetBaseUrl(server.Url);
        Engine.SetOwn<Platform>(new Phone(status));
        var social = Client.Object.Add<SocialManager>();
        var isOver = false;
        social.Authenticate(() => isOver = true, interactive: false);
        if (!isHere)
        {
            Until(() => Engine.One<MultipleChoiceDialog>() is { IsOpen: true });
            Assert.Contains("Old phone", MultipleChoiceDialog.Instance.QuestionText.Text);
            MultipleChoiceDialog.Instance.ButtonGrid.Object.GetAllBelow<Button>()[0].Click!();
            // Choosing the account is not enough: the callback has to wait until the second dialog
            // is confirmed too.
            Assert.False(isOver);
            YesNoDialog.Instance.YesClicked();
        }

        Until(() => isOver);
        // Without a successful sign-in the login stays the device's own id. ForceStarted is
        // expected just where the account was taken from another device.
        Assert.Equal((told, playsAccount ? "account" : Client.DeviceId, !isHere), (Told, Client.LoginId, social.ForceStarted));
    }

    [Fact]
    public void Who_waits_for_the_service_in_vain_plays_as_a_guest()
    {
        var phone = new Phone(null);
        Engine.SetOwn<Platform>(phone);
        var times = 0;
        Client.Object.Add<SocialManager>().Authenticate(() => times++, interactive: false);
        // 14.9 seconds pass in silence and 0.2 more bring the message, so the limit lies between
        // 14.9 and 15.1.
        Engine.Run(14.9);
        Assert.Equal("", Told);
        Engine.Run(0.2);
        Assert.StartsWith("Signing out of Unknown Service", Told);
        Assert.Equal(0, times);
        OkayDialog.Instance.Close();
        // The service answers after the player was told. This late error must neither bring a
        // second message nor call back twice.
        phone.Answer.SetResult(SignInStatus.NetworkError);
        Engine.Run(1);
        Assert.Equal((1, ""), (times, Told));
    }

    private sealed class Phone(SignInStatus? status) : Platform
    {
        public TaskCompletionSource<SignInStatus> Answer { get; } = new();

        public override string UserId => "user";

        public override Task<SignInStatus> SignIn(bool mayAsk) => status is { } known ? Task.FromResult(known) : Answer.Task;
    }
}
