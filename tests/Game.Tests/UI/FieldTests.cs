/*
 * Operates the form controls as a user would: radio buttons, a selection with arrows, number
 * sliders, a search field and the Tab order of text fields. Most tests share the template Form,
 * which has to be registered with GameContent.With before Open clones it and returns the control
 * under test. Events are collected in lists or counters, so that missing and surplus calls both
 * fail.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.UI;

public class FieldTests
{
    /// <summary>
    /// Mad is left out of the radio buttons on purpose, where it serves as a value that is not
    /// offered.
    /// </summary>
    private enum Speed
    {
        Slow,
        Fast,
        Mad,
    }

    /// <summary>
    /// Gives the generic group a plain name that the markup can use.
    /// </summary>
    private sealed class SpeedGroup : RadioButtonGroup<Speed>;

    private sealed class SpeedSelect : SelectField<Speed>
    {
        /// <summary>
        /// The exclamation mark proves that the shown text comes from here and not from the name of
        /// the value.
        /// </summary>
        protected override void RenderValue(Label text, Image? image, Speed value) => text.Text = $"{value}!";
    }

    private static (string, string) Form =>
        (
            "Test/Form",
            """
            <Object Name="Canvas">
              <Canvas/>
              <Use Template="UI/TabBar/Choice" Name="Choice" Anchor="0 1" Size="400 60"><SpeedGroup _template="#Choice/Choice"/></Use>
              <Use Template="UI/Select/Steps" Name="Steps" Anchor="1 1"><SpeedSelect _leftButton="#Steps/Left" _rightButton="#Steps/Right" _text="#Steps/Text"/></Use>
              <Use Template="UI/Slider" Name="Real" Anchor="0 0"/>
              <Use Template="UI/Slider/Whole" Name="Whole" Anchor="1 0"/>
              <Use Template="UI/SearchField" Name="Search" Anchor="0.5 0.5"/>
            </Object>
            """
        );

    /// <summary>
    /// Clones the whole form on every call. A test that needs a second control looks it up in the
    /// scene instead, or there would be two forms.
    /// </summary>
    private static T Open<T>()
        where T : class
    {
        EngineObject.Clone(Assets.Load<SceneObject>("Test/Form")!);
        return Scenes.FindFirst<T>()!;
    }

    [Fact]
    public void Exactly_one_radio_button_is_selected()
    {
        using var client = GameContent.With(Form);
        var group = Open<SpeedGroup>();
        var heard = new List<Speed>();
        group.SetModels([Speed.Slow, Speed.Fast]);
        // Attached before SetValue, so the list holds the value set by code as well as the clicked
        // one.
        group.ValueChanged = heard.Add;
        group.SetValue(Speed.Slow);
        client.Step();
        var buttons = group.GetComponentsInChildren<RadioButtonGroupTemplate>();
        Assert.Equal(["Slow", "Fast"], buttons.Select(b => b.GetComponentInChildren<Label>()!.Text));
        client.Input.Click(buttons[1]);
        client.Step();
        Assert.Equal([Speed.Slow, Speed.Fast], heard);
        // A value without a button is refused with an exception, and the earlier choice stays.
        Assert.Equal("Mad incorrect value", Assert.Throws<ArgumentException>(() => group.SetValue(Speed.Mad)).Message);
        Assert.Equal(Speed.Fast, group.Value);
    }

    [Fact]
    public void The_arrows_of_a_selection_continue_at_the_other_end()
    {
        using var client = GameContent.With(Form);
        var select = Open<SpeedSelect>();
        select.SetOptions([Speed.Slow, Speed.Fast, Speed.Mad]);
        select.SetValue(Speed.Mad);
        client.Step();
        // The first button is the left arrow, the second the right one. From Mad, the last option,
        // right leads to Slow, and from there left leads back to Mad.
        var arrows = select.GetComponentsInChildren<Button>();
        client.Input.Click(arrows[1]);
        client.Step();
        Assert.Equal(Speed.Slow, select.Value);
        client.Input.Click(arrows[0]);
        client.Step();
        Assert.Equal((Speed.Mad, "Mad!"), (select.Value, select.GetComponentInChildren<Label>()!.Text));
        // With a single option there is nothing to step to, so no button may be found.
        select.SetOptions([Speed.Slow]);
        Assert.Empty(select.GetComponentsInChildren<Button>());
    }

    [Fact]
    public void A_typed_number_is_limited_by_its_slider()
    {
        using var client = GameContent.With(Form);
        var real = Open<FloatSlider>();
        var number = real.GetComponentInChildren<TextField>()!;
        int calls = 0;
        real.ValueChanged = _ => calls++;
        Assert.Equal(("0.00", 0f), (number.Text, real.Value));
        // The value is already 0, so this call reports nothing. Only the change to 0.5 counts,
        // which is why one call is expected.
        real.SetValue(0);
        real.SetValue(0.5f);
        Assert.Equal(("0.50", 0.5f, 1), (number.Text, real.Value, calls));
        // The slider ends at 1, so 7 becomes 1 in both the value and the text.
        Write(client, number, "7");
        Assert.Equal(("1.00", 1f), (number.Text, real.Value));
        // After a text that is not a number, the field shows its value again.
        Write(client, number, "-");
        Assert.Equal(("1.00", 1f), (number.Text, real.Value));

        var whole = Scenes.FindFirst<IntSlider>()!;
        // Unlike the other slider, this one shows an empty field until a value is set. Setting 0
        // must still fill it, even though 0 is also the default of an int.
        Assert.Equal("", whole.GetComponentInChildren<TextField>()!.Text);
        whole.SetValue(0);
        Assert.Equal("0", whole.GetComponentInChildren<TextField>()!.Text);
    }

    /// <summary>
    /// Replaces the text and confirms it with Enter. The field is emptied first, or the new text
    /// would be mixed with the old.
    /// </summary>
    private static void Write(Client client, TextField field, string text)
    {
        client.Input.Click(field);
        client.Step();
        field.Text = "";
        client.Input.Type(text);
        client.Input.Tap(Key.Enter);
        client.Step();
    }

    [Fact]
    public void The_search_button_starts_and_ends_a_search()
    {
        using var client = GameContent.With(Form);
        var search = Open<SearchField>();
        var heard = new List<string>();
        // Both events go into one list, and the brackets mark the second kind. The first comes
        // with every letter, the second only when the search is confirmed or ended.
        search.OnValueChanged = heard.Add;
        search.ChangedHandler = () => heard.Add($"[{search.Text}]");
        Write(client, search.GetComponentInChildren<TextField>()!, "ab");
        Assert.Equal(["a", "ab", "[ab]"], heard);
        client.Input.Click(search.GetComponentInChildren<Button>()!);
        client.Step();
        // The first three entries belong to the typing. The button empties the text and reports
        // that through both events, in the same order.
        Assert.Equal(["", "[]"], heard[3..]);
    }

    [Fact]
    public void Tab_selects_the_next_field_and_Enter_submits()
    {
        using var client = GameContent.With(
            (
                "Test/Fields",
                """
                <Object Name="Canvas">
                  <Canvas/>
                  <InputFieldsTabSwitcher/>
                  <Use Template="UI/ColorPicker/Text" Name="A" Anchor="0 0"><UiInputField _registerToTabSwitcher="true"/></Use>
                  <Use Template="UI/ColorPicker/Text" Name="B" Anchor="0 1"><UiInputField _registerToTabSwitcher="true"/></Use>
                  <Use Template="UI/ColorPicker/Text" Name="C" Anchor="1 1"><UiInputField _registerToTabSwitcher="true"/></Use>
                  <Use Template="UI/ColorPicker/Text" Name="Alone" Anchor="1 0"/>
                </Object>
                """
            )
        );
        EngineObject.Clone(Assets.Load<SceneObject>("Test/Fields")!);
        client.Step();
        // Sorted by name, the order is A, Alone, B, C, so the first field is A.
        var fields = Scenes.FindAll<UiInputField>().OrderBy(f => f.Name).ToArray();
        var heard = "";
        fields[0].OnSubmitEvent += () => heard += "submitted";
        // Joins all names, so two fields in editing at once would show up as a wrong text.
        string Edited() => string.Join(' ', fields.Where(f => f.IsEditing).Select(f => f.Name));
        void Press(Key key)
        {
            client.Input.Tap(key);
            client.Step();
        }

        // Tab does nothing while no field is being edited.
        Press(Key.Tab);
        Assert.Equal("", Edited());
        client.Input.Click(fields.Single(f => f.Name == "B"));
        client.Step();
        Press(Key.Tab);
        Assert.Equal("C", Edited());
        // After C, the last registered field, Tab goes on with A. Alone is passed over because it
        // is not registered.
        Press(Key.Tab);
        Assert.Equal("A", Edited());
        // Enter ends the editing and submits A exactly once, as a second event would lengthen the
        // text.
        Press(Key.Enter);
        Assert.Equal(("", "submitted"), (Edited(), heard));
        client.Input.Click(fields.Single(f => f.Name == "Alone"));
        client.Step();
        // Tab does not lead out of a field that is not registered.
        Press(Key.Tab);
        Assert.Equal("Alone", Edited());
    }
}
