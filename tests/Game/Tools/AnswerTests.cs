using Vellumbra.Sound;

namespace Vellumbra.Tests.Tools;

/// <summary>Who presses something sees or hears what it has done, or that it can't be.</summary>
public class AnswerTests
{
    private const int PressesOnEach = 10;
    private const int StepsBetween = 30;

    [Fact]
    public void Every_press_is_answered() => Assert.Empty(DoublePressTests.Samples.AsParallel().SelectMany(PressAll).Distinct());

    private static List<string> PressAll(ISample sample)
    {
        var ears = new Ears();
        using var game = new Engine { Content = ContentPack.Shipped, SoundOut = ears };
        sample.Show(game);
        game.Step();

        // One sample holds a hero.
        game.Input.PointerUp(default);
        var (mute, known) = (new List<string>(), new HashSet<string>());
        for (var i = 0; i < PressesOnEach; i++)
        {
            do
            {
                game.Step();
            }
            while (game.Input.IsResting);

            // What is chosen already stays so. Pages of samples were opened by no button that could close them.
            var buttons = game.Canvas.Reachable((Control one) => one.CanUse && one is not Toggle { Value: true, Group: not null } && !known.Contains(one.Object.Name))
                .Where(one => one.Object.Name != "CloseButton" && game.Canvas.At(one.Object.Position, widget => widget.TakesPointer) == one)
                .ToList();
            if (buttons.Count == 0)
            {
                break;
            }

            var button = game.ShowChance.Pick(buttons);
            known.Add(button.Object.Name);
            var before = Sight();
            ears.Heard.Clear();

            // As a hand does it: who presses for an answer is also told when there is none.
            game.Input.PointerDown(button.Object.Position);
            game.Input.PointerUp(button.Object.Position);
            for (var step = 0; step < StepsBetween; step++)
            {
                game.Step();
            }

            if (ears.Heard.TrueForAll(SFXCollection.Instance.ButtonPressClips.Contains) && Sight() == before)
            {
                mute.Add($"{sample.Name}: {button.Object.Parent?.Name}/{button.Object.Name}");
            }
        }

        return mute;

        string Sight() => string.Join('\n', game.Scene.FindAll<Widget>().Select(widget => widget switch
        {
            Label label => $"{label.Text}{label.Colour}",
            Toggle toggle => $"{toggle.Value}",
            Control control => $"{control.Picture?.Name}{control.CanUse}",
            Sprite sprite => $"{sprite.Picture?.Name}{sprite.Colour}",
            Slider slider => $"{slider.Value}",
            _ => $"{widget.Object.Name}{widget.Object.LocalPosition}",
        }));
    }

    private sealed class Ears : ISoundOut
    {
        public List<string> Heard { get; } = [];

        public IVoice? Begin(SoundClip clip, float volume)
        {
            Heard.Add(clip.Name);
            return null;
        }
    }
}
