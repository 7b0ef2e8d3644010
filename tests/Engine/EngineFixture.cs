using Vellumbra.Content;

namespace Vellumbra.Tests;

/// <summary>A game of its own for each test, made in the constructor so that it is current in the test.</summary>
public abstract class EngineFixture(ContentPack? content = null) : IDisposable
{
    protected Engine Engine { get; private set; } = new() { Content = content };

    protected List<string> Log { get; } = [];

    /// <summary>Errors that a test provokes on purpose are taken out of <see cref="Engine.Failures"/> by asserting them here.</summary>
    protected bool ExpectsFailures { get; set; }

    public virtual void Dispose()
    {
        EndGame();
        GC.SuppressFinalize(this);
    }

    /// <summary>Ends the game and makes another, which knows nothing of the first.</summary>
    protected void ReplaceGame()
    {
        EndGame();
        Engine = new() { Content = content };
    }

    private void EndGame()
    {
        Engine.Dispose();
        if (!ExpectsFailures)
        {
            Assert.Empty(Engine.Failures);
        }
    }

    /// <summary>Writes its steps into the test's log and runs what the test wants done in them.</summary>
    protected sealed class Probe : Component
    {
        public List<string>? Log { get; set; }

        public string Name { get; set; } = "";

        public Action<string>? On { get; set; }

        protected override void Created() => Note("created");

        protected override void Enabled() => Note("enabled");

        protected override void Started() => Note("started");

        protected override void Frame() => Note("frame");

        protected override void Disabled() => Note("disabled");

        protected override void Destroyed() => Note("destroyed");

        protected override void Reset() => Note("reset");

        private void Note(string step)
        {
            Log?.Add(Name + step);
            On?.Invoke(step);
        }
    }
}
