using Vellumbra.Content;
using Vellumbra.Sound;

namespace Vellumbra.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly Engine engine = new() { Content = ContentPack.Shipped };

    public void Dispose() => engine.Dispose();

    [Fact]
    public void SoundsEndByThemselvesAndWithTheirObject()
    {
        var source = new SceneObject("bell").Add<SoundSource>();
        var clip = ContentPack.Shipped.Names(SoundClip.EntryName(""))[0][SoundClip.EntryName("").Length..];
        var seconds = SoundClip.Find(ContentPack.Shipped, clip)!.Seconds;

        source.Play(clip);
        engine.Run(seconds - 0.05);
        Assert.True(source.IsPlaying);
        engine.Run(0.1);
        Assert.False(source.IsPlaying);

        source.Loop(clip);
        engine.Run(seconds * 3);
        Assert.True(source.IsPlaying);
        source.Object.Active = false;
        Assert.False(source.IsPlaying);

        source.Play(clip);
        Assert.False(source.IsPlaying);
    }
}
