/*
 * Feeds simulated pointer and key input to canvas objects and checks which of them react, and in
 * what order. A test creates a client, builds its screen with Add, List or Field, queues input on
 * InputState.Current and lets client.Step handle it; Click, Write and Press combine these two
 * steps. Listener and Chosen write what they receive to the shared list _calls, which Calls reads
 * and empties, while other tests collect events in local lists. Input has no effect before the
 * next step, so a check must follow one.
 */
namespace Korvanth.Tests.Engine;

public class PointerTests
{
    /// <summary>
    /// Objects and button handlers write to the same list, so it shows the order of events across
    /// objects.
    /// </summary>
    private static readonly PerApp<List<string>> _calls = new(() => []);

    /// <summary>Records the events that it receives.</summary>
    private sealed class Listener : Component, IPointerDown, IPointerClick, IDrag
    {
        public void OnPointerDown(PointerEvent e) => _calls.Value.Add($"{Name} down");

        public void OnPointerClick(PointerEvent e) => _calls.Value.Add($"{Name} click");

        public void OnDrag(PointerEvent e) => _calls.Value.Add($"{Name} drag");
    }

    /// <summary>
    /// Empties the list as well, so a check sees only what has happened since the previous one, and
    /// "" means that nobody was told anything.
    /// </summary>
    private static string Calls()
    {
        var calls = string.Join(", ", _calls.Value);
        _calls.Value.Clear();
        return calls;
    }

    // On a screen with 1080 lines, a canvas unit is a pixel.
    private static Client Client() => new(new AppOptions { Width = 1920, Height = 1080 });

    /// <summary>
    /// Anchors and pivot are all zero, so position is the lower left corner, counted from that of
    /// the parent. In a full screen canvas it can be compared directly with the coordinates given
    /// to Click.
    /// </summary>
    private static T Add<T>(string name, Transform parent, Vector2 position, Vector2 size, params Type[] parts)
        where T : Component
    {
        var o = new SceneObject(name, [typeof(Panel), typeof(T), .. parts]);
        o.Transform.SetParent(parent, false);
        o.GetComponent<Panel>()!.TakesPointer = true;
        var rect = o.CanvasRect;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (default, default, default);
        (rect.AnchoredPosition, rect.SizeDelta) = (position, size);
        return o.GetComponent<T>()!;
    }

    /// <summary>
    /// Takes two frames, one for the press and one for the release. The pointer stays where it is,
    /// so a later press without PointTo hits the same place.
    /// </summary>
    private static void Click(Client client, float x, float y)
    {
        InputState.Current.PointTo(new(x, y));
        InputState.Current.Press(0);
        client.Step();
        InputState.Current.Release(0);
        client.Step();
    }

    [Fact]
    public void A_click_on_a_button_does_not_reach_the_row_below()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        var row = Add<Listener>("Row", screen, new(100, 100), new(500, 100));
        // Lies inside the row: 100 + 400 gives x from 500 to 600. A click at 550 is thus over
        // both, and one at 150 is over the row only.
        var button = Add<Button>("Button", row.Transform, new(400, 0), new(100, 100));
        button.Clicked += () => _calls.Value.Add("button");
        Click(client, 550, 150);
        Assert.Equal("button", Calls());
        // A disabled button also takes the click.
        button.Interactable = false;
        Click(client, 550, 150);
        Assert.Equal("", Calls());
        Click(client, 150, 150);
        Assert.Equal("Row down, Row click", Calls());
        // Pressed and released within one frame.
        InputState.Current.Press(0);
        InputState.Current.Release(0);
        client.Step();
        Assert.Equal("Row down, Row click", Calls());
        // Two clicks within one frame on a slow computer.
        for (var i = 0; i < 2; i++)
        {
            InputState.Current.Press(0);
            InputState.Current.Release(0);
        }
        // Two steps for two queued pairs: neither click may get lost or be merged with the other.
        client.Step();
        client.Step();
        Assert.Equal("Row down, Row click, Row down, Row click", Calls());
        Click(client, 50, 50);
        Assert.Equal("", Calls());
    }

    [Fact]
    public void Transparent_groups_ignore_the_pointer()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        Add<Listener>("Below", screen, default, new(100));
        // Covers the same square as Below but is added later, so it lies on top and gets the
        // pointer first.
        var above = Add<Listener>("Above", screen, default, new(100), typeof(CanvasGroup));
        var group = above.GetComponent<CanvasGroup>()!;
        Click(client, 50, 50);
        Assert.Equal("Above down, Above click", Calls());
        // A transparent colour still takes clicks, a transparent group doesn't.
        above.GetComponent<Panel>()!.Color = Color.Clear;
        Click(client, 50, 50);
        Assert.Equal("Above down, Above click", Calls());
        group.Alpha = 0;
        // A quick click can be dropped when something else has come up under the pointer, as the
        // double click test shows. These frames keep the next click clear of that.
        client.Step(30);
        Click(client, 50, 50);
        Assert.Equal("Below down, Below click", Calls());
        (group.Alpha, group.BlocksPointer) = (1, false);
        // The group is opaque again, so it's BlocksPointer alone that lets this click through to
        // Below.
        Click(client, 50, 50);
        Assert.Equal("Below down, Below click", Calls());

        var button = Add<Button>("Button", above.Transform, default, new(100));
        group.Interactable = false;
        // The button's own Interactable is untouched; it takes the disabled state from the group
        // above it.
        client.Step();
        Assert.Equal(ButtonState.Disabled, button.State);
    }

    [Fact]
    public void A_group_can_ignore_its_parents_and_stay_usable()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        var page = Add<Listener>("Page", screen, default, new(100), typeof(CanvasGroup));
        // Covers only the lower left quarter of the page. The click at 25 hits the popup, which
        // ignores the page's zero alpha; the one at 75 hits just the invisible page and reaches
        // nobody.
        var popup = Add<Listener>("Popup", page.Transform, default, new(50), typeof(CanvasGroup));
        (page.GetComponent<CanvasGroup>()!.Alpha, popup.GetComponent<CanvasGroup>()!.IgnoreParents) = (0, true);
        Click(client, 25, 25);
        Assert.Equal("Popup down, Popup click", Calls());
        Click(client, 75, 75);
        Assert.Equal("", Calls());
    }

    [Fact]
    public void The_canvas_with_the_highest_order_gets_the_pointer()
    {
        using var client = Client();
        // Created before the other canvas, so the result can't come from a rule that the newest
        // canvas wins. Both listeners cover the clicked point.
        var dialog = new SceneObject("Dialog", typeof(Canvas));
        dialog.GetComponent<Canvas>()!.Order = 100;
        Add<Listener>("InDialog", dialog.Transform, default, new(100));
        var screen = new SceneObject("Screen", typeof(Canvas));
        Add<Listener>("InScreen", screen.Transform, default, new(200));
        Click(client, 50, 50);
        Assert.Equal("InDialog down, InDialog click", Calls());
        // While the pointer is captured, clicks reach no canvas object at all.
        Input.PointerCaptured = true;
        Click(client, 50, 50);
        Assert.Equal("", Calls());
    }

    /// <summary>
    /// Makes a window 200 high onto content 1000 high, which leaves 800 to scroll. The content
    /// hangs from the upper edge and takes the window's width, so its AnchoredPosition.Y is the
    /// distance scrolled: 0 at the top, 800 at the end.
    /// </summary>
    private static (ScrollArea Area, CanvasRect Content) List(Transform screen)
    {
        var area = Add<ScrollArea>("List", screen, default, new(300, 200));
        var content = Add<Listener>("Content", area.Transform, default, new(300, 1000)).CanvasRect;
        // Add needs a component type, but a Listener left on the content would receive pointer
        // events itself.
        EngineObject.DestroyNow(content.GetComponent<Listener>());
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new(0, 1), Vector2.One, new(0, 1));
        (content.SizeDelta, content.AnchoredPosition) = (new(0, 1000), default);
        area.Content = content;
        return (area, content);
    }

    [Fact]
    public void A_short_conversation_stands_at_the_lower_edge()
    {
        using var client = Client();
        var (area, content) = List(new SceneObject("Screen", typeof(Canvas)).Transform);
        (area.FromBottom, content.SizeDelta) = (true, new(0, 50));
        client.Step();
        // Content of 50 in a window of 200 leaves 150 free, and FromBottom puts that space above
        // it. The offset stays 0 since there is nothing to scroll.
        Assert.Equal((-150, 0), (content.AnchoredPosition.Y, area.Offset));
        content.SizeDelta = new(0, 1000);
        // Position runs from 1 at the top to 0 at the end, so this scrolls by 1000 - 200 = 800.
        area.Position = 0;
        client.Step();
        Assert.Equal(800, content.AnchoredPosition.Y);
    }

    [Fact]
    public void The_second_click_of_a_double_click_does_not_hit_what_the_first_one_has_brought_up()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        var button = Add<Button>("Button", screen, new(100, 100), new(300, 100));
        var text = Add<Label>("Text", button.Transform, new(0, 0), new(300, 100));
        var clicked = new List<string>();
        // Reads the label at the moment of the click, so the list shows what the player would have
        // agreed to.
        button.Clicked += () => clicked.Add(text.Text);
        text.Text = "Next";
        Click(client, 200, 150);
        Click(client, 200, 150);
        Assert.Equal(["Next", "Next"], clicked);

        // The same button offers something else now, and then another one covers it.
        text.Text = "Delete";
        Click(client, 200, 150);
        // Still 2: the text changed right after a click at this place, so the quick third click is
        // dropped. After 30 frames the same click counts.
        Assert.Equal(2, clicked.Count);
        client.Step(30);
        Click(client, 200, 150);
        Assert.Equal("Delete", clicked[^1]);
        var over = Add<Button>("Over", screen, new(100, 100), new(300, 100));
        over.Clicked += () => clicked.Add("Over");
        Click(client, 200, 150);
        // Also dropped, since the new button has appeared under a pointer that has just clicked
        // there.
        Assert.Equal(3, clicked.Count);
        // A click elsewhere is meant.
        Click(client, 300, 150);
        // This click was 100 units to the right, still on the same button, and counted without a
        // pause.
        Assert.Equal("Over", clicked[^1]);
    }

    [Fact]
    public void Quick_clicks_that_players_mean_all_count()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        var more = Add<Button>("More", screen, new(100, 100), new(300, 100));
        var count = Add<Label>("Count", more.Transform, new(0, 0), new(300, 100));
        count.Text = "Buy 1";
        var bought = 1;
        // The label changes with each click, yet quick clicks must go on counting here: three of
        // them take bought from 1 to 4.
        more.Clicked += () => count.Text = $"Buy {++bought}";
        for (var i = 0; i < 3; i++)
            Click(client, 200, 150);
        Assert.Equal(4, bought);

        // Each click removes an item from a list, so that the next one takes its place.
        var items = Enumerable.Range(0, 3).Select(i => Add<Button>($"{i}", screen, new(100, 300), new(300, 100))).ToList();
        foreach (var item in items)
        {
            // Lets a quick click count although a different button has just come up at the same
            // place, which the test above shows being dropped for ordinary buttons.
            item.IsInSeries = true;
            item.Clicked += () => item.SceneObject.SetActive(false);
        }
        for (var i = 0; i < 3; i++)
            Click(client, 200, 350);
        Assert.DoesNotContain(items, item => item.SceneObject.ActiveSelf);
    }

    [Fact]
    public void Dragging_a_list_does_not_click_its_items()
    {
        using var client = Client();
        var (area, content) = List(new SceneObject("Screen", typeof(Canvas)).Transform);
        // Counted from the lower edge of the content, which is at -800 on the screen, so the
        // button shows at y from 100 to 200.
        var button = Add<Button>("Button", content, new(0, 900), new(300, 100));
        int clicks = 0;
        button.Clicked += () => clicks++;
        Click(client, 50, 150);
        Assert.Equal(1, clicks);
        InputState.Current.Press(0);
        client.Step();
        InputState.Current.PointTo(new(50, 190));
        client.Step();
        InputState.Current.PointTo(new(50, 200));
        client.Step();
        // The list has moved up with the pointer by 50, so the button now covers 150 to 250 and is
        // still under the release at 200. Only the drag keeps this from being a second click.
        InputState.Current.Release(0);
        client.Step();
        Assert.Equal((1, 50f), (clicks, area.Offset));
    }

    [Fact]
    public void A_list_reports_each_change_before_it_is_drawn()
    {
        using var client = Client();
        var (area, content) = List(new SceneObject("Screen", typeof(Canvas)).Transform);
        var told = new List<float>();
        area.Scrolled += told.Add;
        client.Step();
        // The first step reports the starting position even though nobody has scrolled.
        Assert.Equal([1f], told);
        area.Position = 0;
        client.Step();
        Assert.Equal((800f, 0f), (area.Offset, told[^1]));
        content.SetHeight(400);
        client.Step();
        // The shorter content leaves 400 - 200 = 200 to scroll. The list stays at its end, and the
        // change is told once.
        Assert.Equal((200f, 3), (area.Offset, told.Count));
        InputState.Current.PointTo(new(10, 10));
        InputState.Current.Scroll(1);
        // One notch goes 120 towards the top, from 200 to 80. The check comes after 60 frames and
        // allows a small rest.
        client.Step(60);
        Assert.Equal(80, area.Offset, 0.5f);
    }

    private static TextField Field(Transform screen)
    {
        // The screen is switched off while the field is put together, so the field first becomes
        // active with its label in place.
        screen.SceneObject.SetActive(false);
        var field = Add<TextField>("Field", screen, default, new(300, 60));
        var text = new SceneObject("Text", typeof(Label));
        text.Transform.SetParent(field.Transform, false);
        field.Label = text.GetComponent<Label>()!;
        screen.SceneObject.SetActive(true);
        return field;
    }

    private static void Write(Client client, string text)
    {
        InputState.Current.Type(text);
        client.Step();
    }

    /// <summary>
    /// The release is queued after the step and handled by the next one. A test can therefore still
    /// see the key as pressed when this returns.
    /// </summary>
    private static void Press(Client client, Key key)
    {
        InputState.Current.Press(key);
        client.Step();
        InputState.Current.Release(key);
    }

    [Fact]
    public void A_text_field_that_is_edited_gets_all_keys()
    {
        using var client = Client();
        var field = Field(new SceneObject("Screen", typeof(Canvas)).Transform);
        var heard = new List<string>();
        field.Changed += t => heard.Add(t);
        field.EditEnded += e => heard.Add(e.ToString());
        // No field is being edited yet, so this text must not show up in heard.
        Write(client, "nobody listens");
        Click(client, 50, 30);
        InputState.Current.Press(Key.W);
        Write(client, "ab");
        // During an edit the key is hidden from the ordinary queries and from the axes, and only
        // EditKeyDown reports it.
        Assert.False(Input.KeyDown(Key.W) || Input.KeyHeld(Key.W));
        Assert.True(Input.EditKeyDown(Key.W));
        Assert.Equal(0, Input.Axis("Vertical"));
        Press(client, Key.Escape);
        // Each character is reported as its own change. Escape brings back the text from before
        // the edit, which is a change to "", and then ends the edit.
        Assert.Equal(["a", "ab", "", "Escape"], heard);
        // Other components still don't see the key that ended the edit in this frame.
        Assert.False(Input.KeyDown(Key.Escape));
        client.Step();
        // The release of that key stays hidden as well; the next press of Escape is visible again.
        Assert.False(Input.KeyUp(Key.Escape));
        Press(client, Key.Escape);
        Assert.True(Input.KeyDown(Key.Escape));
        Input.Use(Key.Escape);
        Assert.False(Input.KeyDown(Key.Escape));
    }

    [Fact]
    public void A_click_outside_of_a_text_field_first_ends_its_edit()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        var field = Field(screen);
        var button = Add<Button>("Button", screen, new(0, 100), new(100));
        string taken = "";
        button.Clicked += () => taken = field.Text;
        // Rewrites the text when the edit ends. The button's handler reads the field, so taken
        // shows that EditEnded came before Clicked.
        field.EditEnded += e => field.Text = $"{e} {field.Text}";
        // Just enough for "FocusLost" with a space and two letters. Text set by code is cut to 12
        // characters too.
        field.Limit = 12;
        Click(client, 50, 30);
        Write(client, "öä");
        Click(client, 50, 150);
        Assert.Equal("FocusLost öä", taken);
        // This is also true for an edit that code started, as the chat does.
        field.Text = "";
        field.BeginEdit();
        Write(client, "hi");
        Click(client, 50, 150);
        Assert.Equal("FocusLost hi", taken);
        field.Text = "much longer than the limit";
        Assert.Equal("much longer ", field.Text);
    }

    private sealed class Chosen : Component, ISelect, IDeselect
    {
        /// <summary>
        /// Adds "late" if the call comes when the focus is no longer changing, which would make the
        /// comparison in the test fail.
        /// </summary>
        public void OnSelect() => _calls.Value.Add($"{Name} selected{(Focus.IsChanging ? "" : " late")}");

        public void OnDeselect()
        {
            // Then tries to take the selection back in the middle of the change. This must have no
            // effect, or A would be selected a second time.
            _calls.Value.Add($"{Name} left");
            Focus.Select(SceneObject);
        }
    }

    [Fact]
    public void Only_one_object_is_selected_and_a_destroyed_one_is_deselected()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        Add<Chosen>("A", screen, default, new(100));
        var b = Add<Chosen>("B", screen, new(200, 0), new(100));
        Click(client, 50, 50);
        Click(client, 250, 50);
        Assert.Equal("A selected, A left, B selected", Calls());
        Assert.True(Focus.Selected == b.SceneObject);
        EngineObject.DestroyNow(b.SceneObject);
        Assert.True(Focus.Selected == null);
    }

    [Fact]
    public void Input_does_not_change_within_a_frame()
    {
        using var client = Client();
        var input = InputState.Current;
        Add<Listener>("A", new SceneObject("Screen", typeof(Canvas)).Transform, default, new(100));
        input.PointTo(new(50, 50));
        // Brings the pointer into place first, so that the next frame holds only the movement of
        // 20 and -10.
        client.Step();
        input.Press(Key.D);
        input.Press(Key.Up);
        input.Move(new(20, -10));
        client.Step();
        Assert.Equal((1f, 1f), (Input.Axis("Horizontal"), Input.Axis("Vertical")));
        Assert.True(Input.Axis("Mouse X") > 0 && Input.Axis("Mouse Y") == Input.Axis("Mouse X") / -2);
        Assert.True(Input.KeyDown(Key.D) && Input.KeyHeld(Key.D) && Input.Touches.Count == 0);
        input.Press(Key.A);
        client.Step();
        // D is still held, so A and D cancel out to 0. The mouse axis is back at 0 because nothing
        // moved in this frame.
        Assert.Equal((0f, 0f), (Input.Axis("Horizontal"), Input.Axis("Mouse X")));
        Assert.False(Input.KeyDown(Key.D));
        // A tap within a single frame is recognised.
        input.Press(Key.Space);
        input.Release(Key.Space);
        client.Step();
        Assert.True(Input.KeyDown(Key.Space) && Input.KeyUp(Key.Space) && !Input.KeyHeld(Key.Space));
        Input.PointerCaptured = true;
        Click(client, 50, 50);
        Assert.Equal("", Calls());
        Input.PointerCaptured = false;
        Click(client, 50, 50);
        Assert.Equal("A down, A click", Calls());
    }

    [Fact]
    public void Text_fields_support_the_usual_editing_keys()
    {
        using var client = Client();
        var field = Field(new SceneObject("Screen", typeof(Canvas)).Transform);
        // Accepts digits only here, so the x in "12x34" is dropped and 1234 remains.
        field.Writing = Writing.Whole;
        field.BeginEdit();
        Write(client, "12x34");
        Press(client, Key.Left);
        Press(client, Key.Backspace);
        // Left puts the cursor between 3 and 4, so Backspace removes the 3.
        Assert.Equal("124", field.Text);
        InputState.Current.Press(Key.LeftControl);
        Press(client, Key.A);
        Press(client, Key.C);
        InputState.Current.Release(Key.LeftControl);
        // Ends the selection and goes behind the text, so that the paste adds to 124 instead of
        // replacing it.
        Press(client, Key.End);
        InputState.Current.Press(Key.LeftControl);
        Press(client, Key.V);
        Assert.Equal("124124", field.Text);
    }

    [Fact]
    public void Toggles_and_sliders_only_report_real_changes()
    {
        using var client = Client();
        var screen = new SceneObject("Screen", typeof(Canvas)).Transform;
        var slider = Add<Slider>("Slider", screen, default, new(200, 40));
        var heard = new List<float>();
        slider.Changed += heard.Add;
        (slider.Max, slider.Whole, slider.Value) = (10, true, 3.4f);
        // Whole has already rounded 3.4 to 3, so this is no change. 50 is cut to 10 and reported,
        // 11 gives 10 again, and SetSilently reports nothing. The click in the middle of the width
        // then gives 5.
        slider.Value = 3;
        slider.Value = 50;
        slider.Value = 11;
        slider.SetSilently(1);
        Click(client, 100, 20);
        Assert.Equal([3f, 10f, 5f], heard);

        var toggle = Add<Toggle>("Toggle", screen, new(0, 100), new(60, 32));
        int changes = 0;
        toggle.Changed += _ => changes++;
        // The toggle is off from the start, so this isn't reported; only the click counts.
        toggle.Value = false;
        Click(client, 30, 110);
        Assert.Equal((true, 1), (toggle.Value, changes));
    }
}
