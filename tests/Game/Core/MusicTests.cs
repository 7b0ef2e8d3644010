/*
 * Puts a Listener in place of the sound output and runs the music until thirty pieces have begun.
 * Their names, times and clips then show how pieces are drawn, that none overlaps the next and
 * that old clips are let go.
 */
using Vellumbra.Sound;

namespace Vellumbra.Tests.Core;

public class MusicTests : GameFixture
{
    [Fact]
    public void One_piece_follows_another_each_drawn_from_all_and_none_is_kept_or_cut_off()
    {
        var listener = new Listener(Game);
        Game.SoundOut = listener;
        var music = new SceneObject("Music").Add<BgmScript>();
        music.Initialise();
        Hand.Until(Game, () =>
        {
            Game.Run(20);
            return listener.Heard.Count >= 30;
        });

        var names = listener.Heard.ConvertAll(piece => piece.Name);
        Assert.Equal(music.MusicClipNames.Order(), names.Distinct().Order());
        // A piece may follow itself, which a draw that left out the last one would never give.
        Assert.Contains(names.Zip(names.Skip(1)), pair => pair.First == pair.Second);
        Assert.All(listener.Heard.Zip(listener.Heard.Skip(1)), pair => Assert.True(pair.Second.Begin >= pair.First.End));
        GC.Collect();
        // The listener holds clips only weakly, so a survivor is held elsewhere; the current piece
        // may be.
        Assert.InRange(listener.Heard.Count(piece => piece.Clip.IsAlive), 0, 1);
    }

    private sealed class Listener(Engine game) : ISoundOut
    {
        public List<(string Name, double Begin, double End, WeakReference Clip)> Heard { get; } = [];

        public IVoice? Begin(SoundClip clip, float volume)
        {
            Heard.Add((clip.Name, game.RealTime, game.RealTime + clip.Seconds, new(clip)));
            return null;
        }
    }
}
