/*
 * Checks the conversion between hex text, colour and HSV, then operates a small and a large colour
 * picker with mouse and keyboard. The picker tests share one template: each registers it with
 * GameContent.With, clones it, steps once and looks up the picker it needs. Colours are compared
 * as eight hex digits, red, green, blue and alpha, so a wrong alpha fails as well.
 */
using Korvanth.Vashmere.UI;
using Quillon.ColorPicker;
using Quillon.Utils;

namespace Korvanth.Vashmere.Tests.UI;

public class ColorTests
{
    /// <summary>
    /// Example 336699: the channels are 0.2, 0.4 and 0.6. The value is the largest, 0.6, the
    /// saturation is (0.6 - 0.2) / 0.6 = 0.6667, and the hue is 60 * (4 + (0.2 - 0.4) / 0.4) = 210.
    /// White and black have no hue, so 0 is expected, and black also has saturation 0.
    /// </summary>
    [Theory]
    [InlineData("FF0000FF", 0, 1, 1)]
    [InlineData("00FF00FF", 120, 1, 1)]
    [InlineData("0000FF80", 240, 1, 1)]
    [InlineData("FF00FFFF", 300, 1, 1)]
    [InlineData("FFFFFFFF", 0, 0, 1)]
    [InlineData("336699FF", 210, 0.6667f, 0.6f)]
    [InlineData("000000FF", 0, 0, 0)]
    public void Colours_have_a_hue_and_a_name(string hex, float hue, float saturation, float value)
    {
        var color = Colorist.HexToColor(hex);
        var hsv = color.ToHsv();
        // Saturation and value are rounded because fractions such as two thirds never come out
        // even. The hue has to match exactly.
        Assert.Equal((hue, saturation, value), (hsv.H, MathF.Round(hsv.S, 4), MathF.Round(hsv.V, 4)));
        // The way back must keep alpha too: 0000FF80 still ends in 80. Below, six digits are read
        // as opaque and five are refused.
        Assert.Equal(hex, Colorist.ColorToHex(hsv.ToRGB()));
        Assert.Equal(hex[..6] + "FF", Colorist.ColorToHex(Colorist.HexToColor(hex[..6])));
        Assert.Throws<FormatException>(() => Colorist.HexToColor(hex[..5]));
    }

    /// <summary>
    /// The pickers are anchored in opposite corners, so a click meant for one does not land on the
    /// other.
    /// </summary>
    private static (string, string) Pickers =>
        (
            "Test/Pickers",
            """
            <Object Name="Canvas">
              <Canvas/>
              <Use Template="UI/ColorPicker" Name="Field" Anchor="0 1"/>
              <Use Template="UI/ColorPicker/Full" Name="Full" Anchor="1 0"/>
            </Object>
            """
        );

    [Fact]
    public void The_small_colour_picker_reports_its_colour()
    {
        using var client = GameContent.With(Pickers);
        EngineObject.Clone(Assets.Load<SceneObject>("Test/Pickers")!);
        client.Step();
        // Written in full because the short name ColorPicker, used in the other tests, is a
        // different type.
        var field = Scenes.FindFirst<Korvanth.Vashmere.UI.ColorFields.ColorPicker>()!;
        var heard = new List<string>();
        field.ValueChanged = color => heard.Add(Colorist.ColorToHex(color));
        field.SetValue(new(1, 0, 0));
        Assert.Equal("FF0000FF", heard[^1]);

        // In the middle of the palette, saturation and value are one half.
        client.Input.Click(field.GetComponentInChildren<Korvanth.Vashmere.UI.ColorFields.ColorPalette>()!);
        client.Step();
        // Hue 0 with one half each: red is 0.5, or 80 in hex, and green and blue are 0.5 * (1 -
        // 0.5) = 0.25, or 40.
        Assert.Equal("804040FF", heard[^1]);

        // The middle of the strip is the opposite hue.
        client.Input.Click(field.GetComponentInChildren<Korvanth.Vashmere.UI.ColorFields.ColorHueSlider>()!);
        client.Step();
        // Two degrees are allowed for where exactly the click lands.
        Assert.Equal(180, field.Value.ToHsv().H, 2f);
        // This slider sets alpha, the last two digits.
        field.GetComponentInChildren<FloatSlider>()!.SetValue(0);
        Assert.EndsWith("00", heard[^1]);
        Assert.Equal(heard[^1], Colorist.ColorToHex(field.Value));
    }

    [Fact]
    public void The_large_colour_picker_follows_the_text_fields()
    {
        using var client = GameContent.With(Pickers);
        EngineObject.Clone(Assets.Load<SceneObject>("Test/Pickers")!);
        client.Step();
        var picker = Scenes.FindFirst<ColorPicker>()!;
        var hex = picker.GetComponentInChildren<HexInput>()!.GetComponent<TextField>()!;
        string Chosen() => Colorist.ColorToHex(picker.SelectedColor);
        // Replaces the text of a field as a user would and finishes with the given key. Key.None
        // leaves the field in editing, so that the state before confirming can be checked.
        void Write(TextField field, string text, Key end)
        {
            client.Input.Click(field);
            client.Step();
            field.Text = "";
            client.Input.Type(text);
            client.Step();
            if (end != Key.None)
                client.Input.Tap(end);
            client.Step();
        }

        // The x is refused while typing. The remaining F00 is short for FF0000 and already sets
        // the colour, but the text is only written out in full after Enter.
        Write(hex, "F0x0", Key.None);
        Assert.Equal(("F00", "FF0000FF"), (hex.Text, Chosen()));
        client.Input.Tap(Key.Enter);
        client.Step();
        Assert.Equal("FF0000FF", hex.Text);
        // Five digits are no colour, so Enter brings back the old one, although 123 on the way has
        // the same length as the F00 accepted above.
        Write(hex, "12345", Key.Enter);
        Assert.Equal(("FF0000FF", "FF0000FF"), (hex.Text, Chosen()));
        // A complete colour this time, but Escape discards it.
        Write(hex, "00FF00", Key.Escape);
        Assert.Equal(("FF0000FF", "FF0000FF"), (hex.Text, Chosen()));

        // Red, green, blue and alpha. The button changes them to hue, saturation and value.
        var numbers = picker.GetComponentsInChildren<LabeledColorSlider>();
        // 127 is 7F in hex. The 999 below is cut to 255, or FF.
        Write(numbers[1].GetComponentInChildren<TextField>()!, "127", Key.Enter);
        Assert.Equal("FF7F00FF", Chosen());
        Write(numbers[2].GetComponentInChildren<TextField>()!, "999", Key.Enter);
        Assert.Equal("FF7FFFFF", Chosen());
        // Pure green has hue 120, so the first field shows clearly whether it now holds a hue. The
        // same slider objects are read before and after the button, and the colour itself must not
        // change.
        picker.SelectColor(new(0, 1, 0));
        client.Input.Click(picker.GetComponentsInChildren<Button>()[^1]);
        client.Step();
        Assert.Equal(["H", "S", "V", "A"], numbers.Select(n => n.GetComponentInChildren<Label>()!.Text));
        Assert.Equal("120", numbers[0].GetComponentInChildren<TextField>()!.Text);
        Assert.Equal("00FF00FF", Chosen());
    }

    [Fact]
    public void Escape_cancels_the_eyedropper()
    {
        using var client = GameContent.With(Pickers);
        EngineObject.Clone(Assets.Load<SceneObject>("Test/Pickers")!);
        client.Step();
        var picker = Scenes.FindFirst<ColorPicker>()!;
        picker.SelectColor(new(0, 0, 1));
        // The eyedropper adds one button while it is active, so the number of buttons tells
        // whether it is running.
        var before = picker.GetComponentsInChildren<Button>().Length;
        client.Input.Click(picker.GetComponentInChildren<Dropper>()!);
        client.Step(3);
        Assert.Equal(before + 1, picker.GetComponentsInChildren<Button>().Length);
        client.Input.Tap(Key.Escape);
        client.Step(2);
        Assert.Equal(before, picker.GetComponentsInChildren<Button>().Length);
        Assert.Equal("0000FFFF", Colorist.ColorToHex(picker.SelectedColor));
    }
}
