/*
 * Builds small screens from XML templates, feeds them pointer, wheel and key input, and checks
 * what the widgets report or where they end up. Input is queued and takes effect in the next
 * Engine.Step, so a whole gesture can be given before one step. Scene positions and pointer
 * positions share one system: x is 0 in the middle of the screen, and y runs upwards with 960 as
 * its middle. Build, Click and Drag at the end carry out the common steps, and Log collects what
 * the handlers tell.
 */
using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Templates;
using Vellumbra.Widgets;

namespace Vellumbra.Tests;

public class WidgetTests : EngineFixture
{
    [Fact]
    public void In_a_group_the_toggle_that_goes_off_speaks_first_and_only_real_changes_are_told()
    {
        var screen = Build("""<Screen name="S"><Toggle name="A" group="tabs" value="true"/><Toggle name="B" group="tabs"/><Toggle name="C" group="other" value="true"/></Screen>""");
        var toggles = screen.GetAllBelow<Toggle>();
        foreach (var toggle in toggles)
        {
            toggle.Change += on => Log.Add($"{toggle.Object.Name} {on}");
        }

        // Turning B on turns A off, and A tells it first. Setting B again changes nothing, and
        // pressing it may not leave the group without a toggle that is on.
        toggles[1].Value = true;
        toggles[1].Value = true;
        toggles[1].Press();
        // Without notice B goes off silently too, so Log keeps its two entries. C belongs to
        // another group and stays on.
        toggles[0].Set(on: true, notify: false);
        Assert.Equal(["A False", "B True"], Log);
        Assert.Equal([true, false, true], toggles.Select(toggle => toggle.Value));

        // Now the group may be empty, so a press on the toggle that is on turns it off.
        toggles[0].AllowNone = true;
        toggles[0].Press();
        Assert.Equal("A False", Log[^1]);
    }

    /// <summary>
    /// A move of 5 by 5 still counts as a tap. The sideways drag of 500 is no tap either, but it
    /// leaves an upright list where it was, which is why the last check looks at y alone.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "click")]
    [InlineData(5, 5, "click")]
    [InlineData(0, 300, "scroll")]
    [InlineData(500, 0, "scroll")]
    public void A_press_is_a_tap_or_a_drag_but_never_both(float x, float y, string outcome)
    {
        var screen = Build("""<Screen name="S"><ScrollView size="400,400"><Node size="400,2000" top="0"><Button size="400,400" top="0"/></Node></ScrollView></Screen>""");
        var content = screen.Children[0].Children[0];
        screen.GetBelow<Button>()!.Click += () => Log.Add("click");
        var middle = new Vector2(0, 960);
        Engine.Input.PointerDown(middle);
        Engine.Input.PointerMove(middle + new Vector2(x, y));
        Engine.Input.PointerUp(middle + new Vector2(x, y));
        // Read after the input was given but before the step that handles it, so this is still the
        // place before the drag.
        var before = content.LocalPosition;
        Engine.Step();
        // No click is taken as the outcome "scroll"; whether the content really moved is checked
        // on its own below.
        if (Log.Count == 0)
        {
            Log.Add("scroll");
        }

        Assert.Equal([outcome], Log);
        Assert.Equal(y > 100, content.LocalPosition != before);
    }

    [Fact]
    public void A_list_that_glides_rests_beneath_a_press()
    {
        // The button is as tall as the content, so the press lands on it however far the list has
        // glided.
        var screen = Build("""<Screen name="S"><ScrollView size="400,400"><Node size="400,2000" top="0"><Button size="400,2000" top="0"/></Node></ScrollView></Screen>""");
        var content = screen.Children[0].Children[0];
        Engine.Input.PointerMove(new Vector2(0, 960));
        Engine.Input.Wheel(-3);
        Engine.Run(0.1);
        Engine.Input.PointerDown(new Vector2(0, 960));
        Engine.Step();
        // Taken after the step that handles the press. From then on the rest of the glide must not
        // move the content.
        var pressed = content.LocalPosition;
        Engine.Run(0.5);
        Assert.Equal(pressed, content.LocalPosition);
    }

    [Fact]
    public void The_thumb_of_a_scroll_bar_stays_at_the_pointer_also_when_the_list_grows()
    {
        // The content is 360 wide in a view of 400, which leaves its right edge free at x 180. The
        // pointer at 190 thus meets the bar and not the button.
        var screen = Build("""<Screen name="S"><ScrollView size="400,400"><Node size="360,2000" top="0"><Button size="360,400" top="0"/></Node></ScrollView></Screen>""");
        var (view, content) = (screen.GetBelow<ScrollView>()!, screen.GetBelow<ScrollView>()!.Object.Children[0]);
        view.Bar = new Picture { Name = "bar", Page = 0, Source = default, Size = new Vector2(24), Pivot = default };
        Engine.Input.PointerDown(new Vector2(190, 1120));
        Engine.Input.PointerMove(new Vector2(190, 960));
        Engine.Step();
        // The thumb shows 400 of 2000, so it is 80 long and has 320 to travel. Going from 1120 to
        // 960 is half of that, and half of the content's way from -800 to 800 is 0.
        Assert.Equal(0, content.LocalPosition.Y, 1f);

        // The list grows while the thumb is held. A pointer far below the bar must still bring it
        // to the new end, not to the old one.
        content.Get<Widget>()!.Size = new Vector2(360, 4000);
        Engine.Input.PointerMove(new Vector2(190, 0));
        Engine.Step();
        Assert.True(view.IsAtEnd);

        // Whoever holds it has no use for the wheel.
        Engine.Input.PointerMove(new Vector2(190, 1150));
        Engine.Input.Wheel(-3);
        Engine.Input.PointerUp(new Vector2(190, 1150));
        Engine.Run(1);
        // At the top, content of 4000 in a view of 400 stands at 200 - 2000 = -1800. Had the wheel
        // counted, the list would stand further down.
        Assert.Equal(-1800, content.LocalPosition.Y, 1f);

        // What lies over the bar is dragged as everywhere else.
        screen.GetBelow<Button>()!.Size = new Vector2(400, 400);
        Drag(new Vector2(190, 960), new Vector2(190, 1060));
        Assert.Equal(-1700, content.LocalPosition.Y, 1f);
    }

    [Fact]
    public void An_item_is_dragged_before_its_list_scrolls_unless_its_dragging_is_off()
    {
        var screen = Build("""
            <Screen name="S">
              <Sprite name="Slot" at="0,-500" size="200,200" solid="true"/>
              <ScrollView size="400,400"><Node size="400,2000" top="0"><Button name="Item" size="100,100" top="0"><DragItem/></Button></Node></ScrollView>
            </Screen>
            """);
        var (content, item) = (screen.Find("ScrollView")!.Children[0], screen.Find("Item")!);
        var (start, from) = (content.LocalPosition, item.Position);
        // Nothing there takes the item, so it goes back to its place, and the list has not
        // scrolled either because the item claimed the drag.
        Drag(from, from + new Vector2(0, 300));
        Assert.Equal((start, from), (content.LocalPosition, item.Position));

        // Dropped on a solid object, the item becomes its child.
        Drag(from, screen.Find("Slot")!.Position);
        Assert.Same(screen.Find("Slot"), item.Parent);

        // Puts the item back into the list by hand, as the drop before has moved it to another
        // parent.
        item.SetParent(content, keepPlace: true);
        item.Position = from;
        Engine.Input.PointerDown(from);
        Engine.Input.PointerMove(screen.Find("Slot")!.Position);
        Engine.Step();
        Assert.NotEqual(from, item.Position);
        // Switching the screen off in the middle of a drag calls the drag off. The release over
        // the slot afterwards must not drop the item there.
        screen.Active = false;
        screen.Active = true;
        Engine.Input.PointerUp(screen.Find("Slot")!.Position);
        Engine.Step();
        Assert.Equal((content, from), (item.Parent, item.Position));

        Engine.Input.PointerDown(from);
        Engine.Input.PointerMove(screen.Find("Slot")!.Position);
        // Escape calls the drag off too, even when press, move, key and release are all handled in
        // one step.
        Engine.Input.KeyDown(Key.Escape);
        Engine.Input.PointerUp(screen.Find("Slot")!.Position);
        Engine.Step();
        Assert.Equal((content, from), (item.Parent, item.Position));

        // With its dragging off the item lets the movement through, and the list beneath scrolls.
        item.Get<DragItem>()!.CanDrag = false;
        Drag(from, from + new Vector2(0, 150));
        Assert.NotEqual(start, content.LocalPosition);
    }

    [Fact]
    public void The_screen_opened_last_covers_its_equals_and_its_backdrop_keeps_presses_and_keys_from_them()
    {
        var library = new TemplateLibrary([("ui.xml", """
            <Templates>
              <Screen name="Page" depth="100"><Button depth="50" size="200,200"/></Screen>
              <Screen name="Popup" depth="500"><Sprite solid="true" size="1080,1920"/><Button at="0,0" size="200,200" key="Escape"/></Screen>
            </Templates>
            """)]);
        // Numbers in Log are places in this list: 0 and 2 are popups, 1 is the page. Depth puts
        // both popups above the page, and between equals the order of opening decides.
        var screens = new[] { "Popup", "Page", "Popup" }.Select(name => library.Find(name).Build()).ToList();
        for (var i = 0; i < screens.Count; i++)
        {
            // The handler needs its own copy. A for loop has one variable for all its rounds, so
            // handlers that read i would all write 3.
            var name = i.ToString();
            screens[i].GetBelow<Button>()!.Click += () => Log.Add(name);
        }

        Click(new Vector2(0, 960));
        // Off and on again counts as opening anew, so popup 0 now lies above popup 2 and gets both
        // the click and the Escape key.
        screens[0].Active = false;
        screens[0].Active = true;
        Click(new Vector2(0, 960));
        Engine.Input.KeyDown(Key.Escape);
        Engine.Step();
        screens[0].Active = screens[2].Active = false;
        Click(new Vector2(0, 960));
        // With both popups closed this key finds no button, as the one on the page has none set,
        // so Log ends with the click before it.
        Engine.Input.KeyDown(Key.Escape);
        Engine.Step();
        Assert.Equal(["2", "0", "0", "1"], Log);
    }

    /// <summary>
    /// Presses come 0.2 seconds apart. On the spot of the closed popup the first four of eight are
    /// swallowed and four count; 400 further up just the first is lost and seven count.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(0, 0, 8, 4)]
    [InlineData(0, 400, 8, 7)]
    public void Quick_presses_never_fall_through_what_has_just_closed_but_soon_count_again(float x, float y, int presses, int counted)
    {
        var screens = new TemplateLibrary([("ui.xml", """
            <Templates>
              <Screen name="Page"><Button name="Shop" size="1000,1000"/></Screen>
              <Screen name="Popup" depth="500"><Button name="Collect" size="200,200"/></Screen>
            </Templates>
            """)]);
        screens.Find("Page").Build().GetBelow<Button>()!.Click += () => Log.Add("shop");
        var popup = screens.Find("Popup").Build();
        popup.GetBelow<Button>()!.Click += () =>
        {
            // Closing alone would leave the shop button bare beneath the finger. Rest makes the
            // input ignore the presses that follow at once.
            popup.Active = false;
            Engine.Input.Rest();
        };
        var middle = new Vector2(0, 960);
        // This click closes the popup and writes nothing, so the count below is of the shop alone.
        Click(middle);
        for (var press = 0; press < presses; press++)
        {
            Engine.Run(0.2);
            Click(middle + new Vector2(x, y));
        }

        Assert.Equal(counted, Log.Count);
    }

    [Fact]
    public void A_tooltip_comes_when_the_pointer_rests_and_goes_when_it_leaves()
    {
        // The pointer is put in place before the screen exists, so the sprite appears beneath it
        // without any movement.
        Engine.Input.PointerMove(new Vector2(0, 950));
        Engine.Run(1);
        var screen = Build("""<Screen name="S"><Sprite size="100,100"><Tip/></Sprite></Screen>""");
        screen.GetBelow<Tip>()!.Log = Log;

        // What appears beneath a resting pointer is not pointed at.
        Engine.Run(1);
        Assert.Empty(Log);
        // A move of 10 within the sprite starts the wait. After 0.3 seconds it is still too early;
        // two more seconds bring the tooltip once, and leaving the sprite takes it away.
        Engine.Input.PointerMove(new Vector2(0, 960));
        Engine.Run(0.3);
        Assert.Empty(Log);
        Engine.Run(2);
        Engine.Input.PointerMove(new Vector2(300, 960));
        Engine.Run(1);
        Assert.Equal(["True", "False"], Log);
    }

    [Fact]
    public void A_slider_stands_on_whole_steps_and_tells_what_code_sets_even_unchanged()
    {
        var slider = Build("""<Screen name="S"><Slider size="410,72" last="41"/></Screen>""").GetBelow<Slider>()!;
        slider.Change += _ => Log.Add(slider.Step.ToString());
        // There are 42 steps, 0 to 41, and Value is the step divided by 41. Going to a fraction
        // and back must not lose a step to rounding.
        for (var step = 0; step <= 41; step++)
        {
            slider.Step = step;
            Assert.Equal(step, slider.Step);
            Assert.Equal(step, (int)MathF.Round(slider.Value * 41));
        }

        Log.Clear();
        // The loop has left the slider at 41, so this sets the same step again and is still told.
        slider.Step = 41;
        // A step is 410 / 41 = 10 wide. The press at the left end gives 0, and a move of 7 is too
        // short to change that. In the next drag the press finds 0 already set and tells nothing,
        // and 16 to the right rounds to step 2.
        Drag(new Vector2(-205, 960), new Vector2(-198, 960));
        Drag(new Vector2(-205, 960), new Vector2(-189, 960));
        slider.CanUse = false;
        Drag(new Vector2(0, 960), new Vector2(200, 960));
        Assert.Equal(["41", "0", "2"], Log);
    }

    [Fact]
    public void A_long_list_makes_only_the_rows_in_sight_and_finds_any_other()
    {
        var screen = Build("""<Screen name="S"><ScrollView size="400,500"><Grid size="400,500" cell="400,90" gap="0,10"/></ScrollView></Screen>""");
        var grid = screen.GetBelow<Grid>()!;
        grid.Fill(Enumerable.Range(0, 1000), Row, (Label row, int entry) => row.Text = entry.ToString());
        Assert.Equal(1000, grid.Count);
        // A row takes 90 and a gap of 10, so five fit into 500. Up to three more may exist beyond
        // the edges, but not the other hundreds.
        Assert.InRange(screen.GetAllBelow<Label>().Count, 5, 8);
        // No entry fits, so there is no row to return.
        Assert.Null(grid.Show<int>(entry => entry < 0));

        var found = grid.Show<int>(entry => entry == 700)!;
        Assert.Equal("700", found.Get<Label>()!.Text);
        // Half the view is 250 and half a row 45, so a centre within 205 of the middle means that
        // the whole row is in sight.
        Assert.InRange(found.Position.Y, 960 - 205, 960 + 205);
        Assert.InRange(screen.GetAllBelow<Label>().Count, 5, 8);

        Engine.Input.PointerMove(new Vector2(0, 960));
        Engine.Input.Wheel(-3);
        Engine.Run(1);
        // Sorted, because what matters is which entries are shown and not the order of their rows
        // in the tree. The check below then finds gaps and duplicates alike.
        var shown = screen.GetAllBelow<Label>().Select(label => int.Parse(label.Text)).Order().ToList();
        Assert.InRange(shown[0], 696, 700);
        Assert.Equal(Enumerable.Range(shown[0], shown.Count), shown);
    }

    [Theory]
    [InlineData("""<Grid size="400,500" cell="400,90" gap="0,10"/>""")]
    [InlineData("""<Table size="400,500" gap="0,10"/>""")]
    public void A_list_filled_anew_stays_where_it_was_scrolled_to_and_under_the_finger(string file)
    {
        var screen = Build($"""<Screen name="S"><ScrollView size="400,500">{file}</ScrollView></Screen>""");
        var list = screen.GetBelow<ListWidget>()!;
        Fill(Enumerable.Range(0, 40));
        var place = list.Show<int>(entry => entry == 20)!.Position;

        // The first one is pressed, the other has moved on when the finger lifts.
        foreach (var changed in new[] { 21, 20 })
        {
            Engine.Input.PointerDown(place);
            Engine.Step();
            Fill(Enumerable.Range(0, 40).Select(entry => entry >= changed ? entry + 100 : entry));
            Engine.Input.PointerUp(place);
            Engine.Step();
        }

        Assert.Equal(["20"], Log);
        // Entry 120 stands exactly where 20 stood, so filling the list three times has not
        // scrolled it.
        Assert.Equal(place, list.Show<int>(entry => entry == 120)!.Position);

        // Six rows are barely taller than the view, so the old place lies beyond the end. The list
        // stops at its new end, which puts row 0 out of sight.
        Fill(Enumerable.Range(0, 6));
        Assert.Equal(["1", "2", "3", "4", "5"], InSight());
        screen.GetBelow<ScrollView>()!.ResetPosition();
        Fill(Enumerable.Range(0, 6));
        Assert.Equal(["0", "1", "2", "3", "4"], InSight());

        void Fill(IEnumerable<int> entries) => list.Fill(entries, Row, (Label row, int entry) =>
        {
            row.Text = entry.ToString();
            row.Object.GetBelow<Button>()!.Click += () => Log.Add(row.Text);
        });

        // Rows may exist beyond the edges of the view, so only those whose centre lies within half
        // its height of 500 count.
        IEnumerable<string> InSight() => screen.GetAllBelow<Label>().Where(row => Math.Abs(row.Object.Position.Y - 960) < 250).Select(row => row.Text);
    }

    [Fact]
    public void A_view_scrolls_what_it_shows_now_also_a_long_text()
    {
        var screen = Build("""
            <Screen name="S"><ScrollView size="400,500">
              <Node name="Map" size="400,2000" top="0" active="false"/>
              <Label name="Tale" size="400,0" top="0" vertical="top"/>
            </ScrollView></Screen>
            """);
        var (view, tale) = (screen.GetBelow<ScrollView>()!, screen.GetBelow<Label>()!);
        tale.Text = string.Join('\n', Enumerable.Range(0, 40));
        // Far more than the text is long, so the view stops at its end. The label hangs from its
        // top edge, which then stands the text's height above the lower edge at -250.
        view.Turn(-100);
        Engine.Run(2);
        Assert.Equal(tale.TextSize.Y - 250, tale.Object.LocalPosition.Y, 1f);

        Engine.Input.KeyDown(Key.PageUp);
        Engine.Run(2);
        // A page is 450, nine tenths of the view's height of 500.
        Assert.Equal(tale.TextSize.Y - 250 - 450, tale.Object.LocalPosition.Y, 1f);

        var map = screen.Find("Map")!;
        (map.Active, tale.Object.Active) = (true, false);
        view.Turn(-1);
        Engine.Run(2);
        Assert.Equal(-750 + 160, map.LocalPosition.Y, 1f);
    }

    [Fact]
    public void A_sideways_wheel_scrolls_only_what_lies_side_by_side_also_from_a_list_within()
    {
        var screen = Build("""
            <Screen name="S"><ScrollView name="Row" sideways="true" upright="false" size="800,400">
              <Node size="2000,400" left="0"><ScrollView name="List" left="0" size="400,400"><Node size="400,1000" top="0"/></ScrollView></Node>
            </ScrollView></Screen>
            """);
        var (row, list) = (screen.Find("Row")!.Children[0], screen.Find("List")!.Children[0]);
        var (rowFrom, listFrom) = (row.LocalPosition, list.LocalPosition);
        // This point lies over the inner list, which cannot move sideways. The turn has to reach
        // the row around it, and the list must keep its place.
        Engine.Input.PointerMove(new Vector2(-200, 960));
        Engine.Input.Wheel(0, aside: 1);
        Engine.Run(2);
        Assert.Equal(-160, row.LocalPosition.X - rowFrom.X, 1f);
        Assert.Equal(listFrom, list.LocalPosition);

        // The row has moved 160 to the left, so the list now reaches from -560 to -160 and is
        // still beneath the pointer.
        Engine.Input.PointerMove(new Vector2(-300, 960));
        Engine.Input.Wheel(-1);
        Engine.Run(2);
        Assert.Equal(160, list.LocalPosition.Y - listFrom.Y, 1f);
    }

    /// <summary>
    /// The filter holds for values set by code as well as for typed ones: the set text loses its
    /// forbidden letters, then "x" is typed. For whole numbers a minus passes at the start alone.
    /// </summary>
    [Theory]
    [InlineData(TextFilter.Alphanumeric, "Ann Lee-7!", "AnnLee7x")]
    [InlineData(TextFilter.Integer, "-1-2x", "-12")]
    [InlineData(TextFilter.None, "Zoë [x]", "Zoë [x]x")]
    public void A_text_input_takes_only_what_its_filter_lets_through(TextFilter filter, string set, string value)
    {
        var input = Build("""<Screen name="S"><TextInput size="400,88"/></Screen>""").GetBelow<TextInput>()!;
        input.Filter = filter;
        input.Value = set;
        input.Change += Log.Add;
        input.Select();
        // A click on an empty part of the screen does not take the focus away, so the "x" still
        // arrives.
        Click(new Vector2(0, 100));
        Engine.Input.Text("x");
        Engine.Step();
        Assert.Equal(value, input.Value);

        input.SelectAllOnFocus = true;
        // Everything is selected on focus, so "5" replaces the whole text. Left then puts the
        // cursor before it, and "7" makes "75".
        input.Select();
        Engine.Input.Text("5");
        Engine.Input.KeyDown(Key.Left);
        Engine.Input.Text("7");
        Engine.Step();
        Assert.Equal("75", input.Value);

        // A value set by code is told as well, so the empty text is the last entry.
        input.Value = "";
        Assert.Equal(["5", "75", ""], Log.TakeLast(3));
    }

    [Fact]
    public void Letters_are_selected_by_dragging_over_them_and_a_word_by_pressing_it_twice()
    {
        var input = Build("""<Screen name="S"><TextInput size="800,88"/></Screen>""").GetBelow<TextInput>()!;
        input.Value = "one two three";
        // Shortly inside the left edge, which is at -400, and so before the first letter. The drag
        // of 700 runs past the end of the text and selects all of it.
        var start = new Vector2(-372, 960);
        Drag(start, start + new Vector2(700, 0));
        Engine.Input.Text("four five");
        Engine.Step();
        Assert.Equal("four five", input.Value);

        // A second passes, so that the two clicks alone have to make the double press. They land
        // on "four", which "six" then replaces.
        Engine.Run(1);
        Click(start + new Vector2(20, 0));
        Click(start + new Vector2(20, 0));
        Engine.Input.Text("six");
        Engine.Step();
        Assert.Equal("six five", input.Value);

        Platform.Current.Clipboard = "from elsewhere";
        // With nothing selected, copying must leave the clipboard as it is. The paste then goes in
        // at the cursor, right after "six".
        Engine.Input.KeyDown(Key.C, control: true);
        Engine.Input.KeyDown(Key.V, control: true);
        Engine.Step();
        Assert.Equal("sixfrom elsewhere five", input.Value);
    }

    [Fact]
    public void Hidden_children_leave_no_gap_and_a_clipped_row_is_neither_drawn_outside_nor_pressed_there()
    {
        var screen = Build("""
            <Screen name="S"><ClipPanel size="300,300">
              <Grid size="300,300" cell="100,100" gap="10,10"><Button name="a"/><Button name="b" active="false"/><Button name="c"/><Button name="d"/></Grid>
              <Button name="out" at="0,200" size="200,200"/>
            </ClipPanel></Screen>
            """);
        screen.GetBelow<Grid>()!.Reposition();
        // Cells are 110 apart, and a third one would not fit into 300, so there are two columns.
        // With b left out, c takes its cell and d begins the second row.
        Assert.Equal([new Vector2(-100, 100), new Vector2(10, 100), new Vector2(-100, -10)], new[] { "a", "c", "d" }.Select(name => screen.Find(name)!.LocalPosition));

        screen.Find("out")!.Get<Button>()!.Click += () => Log.Add("out");
        // The button reaches from 1060 to 1260, but the panel ends at 1110. A press at 1150 is
        // therefore outside, and one at 1080 counts.
        Click(new Vector2(0, 1150));
        Click(new Vector2(0, 1080));
        Assert.Equal(["out"], Log);
    }

    /// <summary>
    /// Built once and shared by the list tests. The button fills the label, so a press anywhere on
    /// a row meets it.
    /// </summary>
    private static Template Row { get; } = new TemplateLibrary([("row.xml", """<Label name="Row" size="400,90"><Button size="400,90"/></Label>""")]).Find("Row");

    /// <summary>
    /// The root in the XML has to be named "S" to be found. Tip is handed over so that the
    /// templates can use it as an element.
    /// </summary>
    private SceneObject Build(string file) => new TemplateLibrary([("ui.xml", file)], null, typeof(Tip)).Find("S").Build();

    /// <summary>
    /// Press and release are both queued before the step, so any handler has run by the time this
    /// returns.
    /// </summary>
    private void Click(Vector2 point)
    {
        Engine.Input.PointerDown(point);
        Engine.Input.PointerUp(point);
        Engine.Step();
    }

    /// <summary>
    /// The pointer is released in the same step in which it moves. Tests that look at a drag under
    /// way give the input themselves.
    /// </summary>
    private void Drag(Vector2 from, Vector2 to)
    {
        Engine.Input.PointerDown(from);
        Engine.Input.PointerMove(to);
        Engine.Input.PointerUp(to);
        Engine.Step();
    }

    private sealed class Tip : Component, IHasTooltip
    {
        public List<string>? Log { get; set; }

        /// <summary>
        /// Log has to be set before a tooltip can show, as there is no list to write to until then.
        /// </summary>
        public void OnTooltip(bool show) => Log!.Add(show.ToString());
    }
}
