/*
 * Checks that a SoundSource stops playing when its clip has run out or its object is switched off.
 */
using Vellumbra.Content;
using Vellumbra.Sound;

namespace Vellumbra.Tests;

public sealed class SoundTests() : EngineFixture(ContentPack.Shipped)
{
    [Fact]
    public void SoundsEndByThemselvesAndWithTheirObject()
    {
        var source = new SceneObject("bell").Add<SoundSource>();
        // Names returns whole entry names, so the prefix, which is the entry name of an empty clip
        // name, is cut off.
        var clip = ContentPack.Shipped.Names(SoundClip.EntryName(""))[0][SoundClip.EntryName("").Length..];
        var seconds = SoundClip.Find(ContentPack.Shipped, clip)!.Seconds;

        source.Play(clip);
        Engine.Run(seconds - 0.05);
        Assert.True(source.IsPlaying);
        Engine.Run(0.1);
        Assert.False(source.IsPlaying);

        source.Play(clip);
        Assert.True(source.IsPlaying);
        source.Object.Active = false;
        Assert.False(source.IsPlaying);

        // Play on an inactive object starts nothing.
        source.Play(clip);
        Assert.False(source.IsPlaying);
    }
}
