/*
 * Builds objects from small XML files and checks what the template library makes of them. Library
 * names the given texts file0.xml, file1.xml and so on and tells the library which component
 * classes the files may use; Find gives a template, which is then built or taken from a pool. The
 * private components at the end receive values, widgets and calls from the files, and their Said
 * lists record which methods were called. Wrong files must fail with a ContentException that names
 * file and line.
 */
using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Templates;
using Vellumbra.Widgets;

namespace Vellumbra.Tests;

public class TemplateTests : EngineFixture
{
    /// <summary>
    /// "BigButton" and "Boxed" become elements that other files can use. What is written inside a
    /// Boxed lands in the node marked as slot.
    /// </summary>
    private const string Styles = """
        <Styles>
          <Button name="BigButton" size="400,110" bottom="50"><Label name="Caption" font="title"/></Button>
          <Node name="Boxed"><Node name="Outer"><Node name="Slot" slot="true"/></Node></Node>
        </Styles>
        """;

    /// <summary>
    /// Elements reach the Dialog's properties by name, and Extra lists two labels. Caption.text
    /// reaches into the template of the button. The calls in click are separated by semicolons; a
    /// bare name is looked for around the button, while Keeper is a component outside the screen.
    /// </summary>
    private const string DialogFile = """
        <Screen name="Dialog" class="Dialog" size="1000,560" Extra="Caption,TitleText" in="Main">
          <Label name="TitleText" top="44" size="800,60" text="Hello"/>
          <Boxed name="Box"><Label name="Inside"/></Boxed>
          <BigButton name="Button" Caption.text="Ok" click="Close; Say(TitleText, 3); Keeper.Say"/>
          <Toggle name="Tab" value="true" change="Keeper.Turn(Dialog, $value)"/>
          <Node name="Row"><Memory gold="12" place="0.5,1" kind="shrink"/></Node>
        </Screen>
        """;

    private TemplateLibrary Library(params string[] files) =>
        new(files.Select((text, i) => ($"file{i}.xml", text)), null, typeof(Dialog), typeof(Memory), typeof(Keeper), typeof(Needy));

    [Fact]
    public void A_screen_gets_its_values_widgets_and_calls_from_its_file()
    {
        var keeper = new SceneObject("keeper").Add<Keeper>();
        var screen = Library(Styles, DialogFile).Find("Dialog").Build();
        var dialog = screen.Get<Dialog>()!;

        Assert.Equal(new Vector2(0, 960), screen.LocalPosition);
        // Places are measured from the middle of the parent, y upwards. With a height of 560 the
        // title lies at 280 - 44 - 30 = 206 and the button at -280 + 50 + 55 = -175.
        Assert.Equal((new Vector2(0, 206), "Hello"), (dialog.TitleText.Object.LocalPosition, dialog.TitleText.Text));
        Assert.Equal((new Vector2(0, -175), new Vector2(400, 110)), (dialog.Button.Object.LocalPosition, dialog.Button.Size));
        Assert.Equal(["Ok", "Hello"], dialog.Extra.Select(label => label.Text));
        Assert.Null(dialog.CancelButton);
        Assert.Equal("Slot", screen.Find("Inside")!.Parent!.Name);
        var memory = dialog.Row.Get<Memory>()!;
        Assert.Equal((12, new Vector2(0.5f, 1), Text.Overflow.Shrink), (memory.Gold, memory.Place, memory.Kind));

        dialog.Button.Click!();
        Assert.Equal(["close", "Hello 3"], dialog.Said);
        // The Toggle's starting value of true has not called its change, or an entry for it would
        // stand here too.
        Assert.Equal(["say"], keeper.Said);
        dialog.Tab.Value = false;
        Assert.Equal(["say", "Dialog False"], keeper.Said);
    }

    /// <summary>
    /// What the file names returns to the file's value, such as depth 3 and the text "new". What it
    /// leaves out, such as Click, Gold or the colour, returns to the default.
    /// </summary>
    [Fact]
    public void A_reused_row_has_lost_all_that_was_set_on_it()
    {
        var row = Library("""<Button name="Row" size="100,80" depth="3"><Label name="Text" text="new"/><Memory kind="cut"/></Button>""").Find("Row");
        var first = Engine.Pools.Take(row);
        var (button, label, memory) = (first.Get<Button>()!, first.GetBelow<Label>(true)!, first.Get<Memory>()!);
        button.Click += () => { };
        (button.CanUse, button.Size, button.Depth, label.Text, label.Colour, label.Alpha) = (false, Vector2.One, 9, "old", new Colour(0, 0, 0), 0);
        (memory.Gold, memory.Kind, memory.Next) = (5, Text.Overflow.Spill, row);
        Engine.Pools.Return(first);

        Assert.Same(first, Engine.Pools.Take(row));
        Assert.Null(button.Click);
        Assert.Equal((true, new Vector2(100, 80), 3), (button.CanUse, button.Size, button.Depth));
        Assert.Equal(("new", Colour.White, 1), (label.Text, label.Colour, label.Alpha));
        Assert.Equal((0, Text.Overflow.Cut, null), (memory.Gold, memory.Kind, memory.Next));
    }

    [Fact]
    public void Widgets_anchored_to_the_edges_follow_their_parents_size()
    {
        var frame = Library("""<Styles><Sprite name="Band" size="0,50" left="30" bottom="0"/></Styles>""", """
            <Sprite name="Frame" size="400,300">
              <Band left="10" right="10" top="20"/>
              <Sprite name="Half" size="50%,100%-40" right="0"/>
            </Sprite>
            """).Find("Frame").Build();
        // Band spans 400 - 10 - 10 = 380 and lies at 150 - 20 - 25 = 105; its own top takes the
        // place of the style's bottom, or it would be stretched in height. Half is 50% of 400 wide
        // and 300 - 40 = 260 high, and touches the right edge at 200 - 100 = 100.
        Assert.Equal([(new Vector2(0, 105), new Vector2(380, 50)), (new Vector2(100, 0), new Vector2(200, 260))], Places());
        frame.Get<Sprite>()!.Size = new Vector2(600, 500);
        // Setting the size is enough to place the children anew; no step is run in between.
        Assert.Equal([(new Vector2(0, 205), new Vector2(580, 50)), (new Vector2(150, 0), new Vector2(300, 460))], Places());

        IEnumerable<(Vector2, Vector2)> Places() => frame.Children.Select(child => (child.LocalPosition, child.Get<Sprite>()!.Size));
    }

    /// <summary>
    /// The number in brackets is the line within the file, so the misspelt element after the line
    /// break is told as 2. Needy shows that problems are gathered and told together, one to a line.
    /// The message is compared by its start, so more may follow.
    /// </summary>
    [Theory]
    [InlineData("<Node name=\"A\">\n<Sprit/></Node>", "file0.xml(2): There is no widget, component or template \"Sprit\".")]
    [InlineData("<Label name=\"A\" tekst=\"x\"/>", "file0.xml(1): Label has no property \"tekst\".")]
    [InlineData("<Label name=\"A\" colour=\"red\"/>", "file0.xml(1): colour=\"red\" is no Colour.")]
    [InlineData("<Label name=\"A\" font=\"3\"/>", "file0.xml(1): font=\"3\" is no TextFont.")]
    [InlineData("<Sprite name=\"A\" picture=\"cat\"/>", "file0.xml(1): There is no picture \"cat\".")]
    [InlineData("<Button name=\"A\" click=\"Jump\"/>", "file0.xml(1): No component around this has a public method Jump that takes these arguments.")]
    [InlineData("<Button name=\"A\" click=\"Keeper.Say(1)\"/>", "file0.xml(1): Keeper is unknown here, or has no public method Say that takes these arguments.")]
    [InlineData("<Node name=\"A\"><Needy/></Node>", "file0.xml(1): Needy needs a Label named \"Missing\".\nfile0.xml(1): Needy needs a Template named \"RowPrefab\".")]
    [InlineData("<Node name=\"A\"><A/></Node>", "file0.xml(1): A contains itself.")]
    [InlineData("<Templates><Node name=\"A\"/><Node name=\"A\"/></Templates>", "file0.xml(1): There is another \"A\" at file0.xml(1).")]
    [InlineData("<Styles><Label name=\"Memory\"/></Styles>", "file0.xml(1): \"Memory\" is a component's name, which this would take from it.")]
    [InlineData("<Node name=\"A\">", "file0.xml(1): Unexpected end of file has occurred. The following elements are not closed: Node.")]
    public void What_does_not_resolve_is_told_with_its_place(string file, string problem) =>
        Assert.StartsWith(problem, Assert.Throws<ContentException>(() => Library(file).Find("A")).Message);

    /// <summary>
    /// Naming a template as a value is not containing it, so this circle is allowed, unlike a node
    /// that contains itself. Next holds the very template that Find returns.
    /// </summary>
    [Fact]
    public void Two_templates_may_name_each_other()
    {
        var library = Library("""<Templates><Node name="A"><Chain next="B"/></Node><Node name="B"><Chain next="A"/></Node></Templates>""".Replace("Chain", "Memory"));
        Assert.Same(library.Find("B"), library.Find("A").Build().Get<Memory>()!.Next);
    }

    private sealed class Dialog : Component
    {
        public Label TitleText { get; set; } = null!;

        public Button Button { get; set; } = null!;

        public Toggle Tab { get; set; } = null!;

        /// <summary>
        /// May be null, so a screen without such a button is accepted and the property stays null.
        /// </summary>
        public Button? CancelButton { get; set; }

        public SceneObject Row { get; set; } = null!;

        public Label[] Extra { get; set; } = null!;

        public List<string> Said { get; } = [];

        public void Close() => Said.Add("close");

        public void Say(Label label, int count) => Said.Add($"{label.Text} {count}");
    }

    private sealed class Memory : Component
    {
        public int Gold { get; set; }

        public Vector2 Place { get; set; }

        public Text.Overflow Kind { get; set; }

        public Template? Next { get; set; }
    }

    /// <summary>
    /// Neither property may be null and no file here supplies them, so both are told as missing.
    /// </summary>
    private sealed class Needy : Component
    {
        public Label Missing { get; set; } = null!;

        public Template RowPrefab { get; set; } = null!;
    }

    private sealed class Keeper : Single<Keeper>
    {
        public List<string> Said { get; } = [];

        public void Say() => Said.Add("say");

        /// <summary>
        /// The file passes Dialog and $value: the first arrives as the screen's object, the second
        /// as the toggle's new value.
        /// </summary>
        public void Turn(SceneObject screen, bool on) => Said.Add($"{screen.Name} {on}");
    }
}
