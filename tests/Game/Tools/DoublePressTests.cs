namespace Vellumbra.Tests.Tools;

/// <summary>A hurried player presses everything twice within a tenth of a second, on every screen that there is a sample of.</summary>
public class DoublePressTests
{
    private const int PressesOnEach = 12;
    private const int StepsBetween = 5;

    /// <summary>One of each screen.</summary>
    internal static IEnumerable<ISample> Samples => typeof(TestMonkey).Assembly.GetTypes()
        .Where(type => type is { IsAbstract: false, BaseType: { IsGenericType: true } kind } && kind.IsAssignableTo(typeof(ISample)))
        .Select(type => (ISample)Activator.CreateInstance(type, true)!);

    [Fact]
    public void A_double_press_does_what_one_press_does() => Assert.Empty(Samples.AsParallel().SelectMany(PressAll).Distinct());

    /// <summary>Tells of each second press that cost gems, or met something else, or what the first had already opened, closed or switched. A button that does nothing of that may go on: levels, arrows.</summary>
    private static List<string> PressAll(ISample sample)
    {
        using var game = new Engine { Content = ContentPack.Shipped };
        sample.Show(game);
        var (problems, known, told) = (new List<string>(), new HashSet<string>(), new List<string>());
        game.Canvas.Pressed += control => told.Add(control.Object.Name);
        for (var i = 0; i < PressesOnEach; i++)
        {
            do
            {
                game.Step();
            }
            while (game.Input.IsResting);

            var buttons = game.Canvas.Reachable((Control one) => one.CanUse && !known.Contains(one.Object.Name))
                .Where(one => game.Canvas.At(one.Object.Position, widget => widget.TakesPointer) == one)
                .ToList();
            if (buttons.Count == 0)
            {
                break;
            }

            var button = game.ShowChance.Pick(buttons);
            var place = button.Object.Position;
            known.Add(button.Object.Name);
            told.Clear();
            var before = OpenScreens();
            Press(place);
            var value = (button as Toggle)?.Value;
            for (var step = 0; step < StepsBetween; step++)
            {
                game.Step();
            }

            var (hasOpened, gems) = (OpenScreens() != before, Gems());
            Press(place);
            if (Gems() < gems || (hasOpened && told.Count > 1) || told.Distinct().Count() > 1 || (button as Toggle)?.Value != value)
            {
                problems.Add($"{sample.Name}: {string.Join(" and ", told)}");
            }
        }

        return problems;

        void Press(Vector2 place)
        {
            game.Input.PointerDown(place);
            game.Input.PointerUp(place);
            game.Step();
        }

        static double? Gems() => Engine.Current.One<CurrencyManager>()?.GetCurrencyAmount(CurrencyType.Crystal);

        static string OpenScreens() => string.Join(' ', UIUpdater.Instance.Object.GetAllBelow<IScreen>().Select(screen => screen.GetType().Name));
    }
}
