using Vellumbra.Content;
using Vellumbra.Desktop.Sound;
using Vellumbra.Sound;

namespace Vellumbra.Desktop.Tests;

public sealed class SoundOutTests
{
    [Fact]
    public void Of_one_occasion_only_a_few_are_heard_at_a_time()
    {
        PlayWindow.StayUnseen();
        var clock = new Clock();
        using var sound = new SoundOut(clock);
        var music = SoundClip.Find(ContentPack.Shipped, "music/lantern-waltz")!;
        var coins = new[] { "coin-1", "coin-2" }.Select(name => SoundClip.Find(ContentPack.Shipped, name)!).ToList();

        // Coins that land in one moment are one sound, whichever of the clips they play.
        Assert.Single(coins, coin => sound.Begin(coin, 0.1f) != null);
        var together = Enumerable.Range(0, 10).Select(_ => sound.Begin(music, 0.1f)).ToList();
        Assert.Single(together, voice => voice != null);

        var later = new List<IVoice?>();
        for (var i = 0; i < 6; i++)
        {
            clock.Milliseconds += 130;
            later.Add(sound.Begin(music, 0.1f));
        }

        // After a crowd the next keeps more distance, and only four sound at once.
        Assert.Equal([false, true, true, true, false, false], later.Select(voice => voice != null));
        together[0]!.Stop();
        Assert.NotNull(sound.Begin(music, 0.1f));
    }

    private sealed class Clock : TimeProvider
    {
        public long Milliseconds { get; set; }

        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Milliseconds;
    }
}
