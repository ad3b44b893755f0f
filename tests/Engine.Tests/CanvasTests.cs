/*
 * Tests the layout of canvases, the measuring of texts and the atlas for pictures. Most tests
 * build a canvas with Screen, add rectangles with Place and compare sizes in canvas units or,
 * through Box, corners in pixels. Sizes are read right after a change, without a frame in between,
 * because the layout has to be up to date at that moment. With the usual window of 1280 by 720
 * pixels, one unit is two thirds of a pixel.
 */
using System.Globalization;
using System.Text;
using Korvanth.Engine.Drawing;

namespace Korvanth.Tests.Engine;

public class CanvasTests
{
    private static CanvasRect Screen() => new SceneObject("Screen", typeof(Canvas)).CanvasRect;

    /// <summary>
    /// Both anchors and the pivot get the same value, so the position is the distance between a
    /// point of the parent and the same point of the part, and size is the full size. The anchor
    /// (0, 0) is the lower left and (0, 1) the upper left corner.
    /// </summary>
    private static CanvasRect Place(CanvasRect parent, Vector2 anchor, Vector2 position, Vector2 size, params Type[] parts)
    {
        var rect = new SceneObject("Part", [typeof(CanvasRect), .. parts]).CanvasRect;
        rect.SetParent(parent, false);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (anchor, anchor, anchor);
        (rect.AnchoredPosition, rect.SizeDelta) = (position, size);
        return rect;
    }

    [Fact]
    public void The_font_has_all_letters_that_names_can_have()
    {
        // Surrogates must be left out before the conversion, because the constructor of Rune
        // throws for them.
        var letters = Enumerable.Range(0, char.MaxValue).Where(code => !char.IsSurrogate((char)code)).Select(code => new Rune(code));
        var allowed = letters.Where(letter =>
            TextLimits.IsReadable(letter) && Rune.GetUnicodeCategory(letter) != UnicodeCategory.OtherNotAssigned
        );
        foreach (var weight in Enum.GetValues<Weight>())
            Assert.DoesNotContain(allowed, letter => Font.Standard.FaceOf((char)letter.Value, weight) == null);
        Assert.True(TextLimits.IsReadable("Zoë Łuć Nguyễn Ελένη Юрій O’Neil 7"));
    }

    /// <summary>The distance of the upper left corner from that of the parent, with y downwards.</summary>
    private static Vector2 Corner(CanvasRect rect)
    {
        var (parent, place) = ((CanvasRect)rect.Parent!, rect.LocalPosition);
        // LocalPosition leads from the parent's pivot to the part's own, with y upwards. For a
        // parent with its pivot at the upper left and a part 40 high with its pivot at the lower
        // left at (410, -50), this gives x = 410 and y = 0 + 50 - 40 = 10.
        return new(place.X + rect.Rect.Left - parent.Rect.Left, parent.Rect.Top - place.Y - rect.Rect.Top);
    }

    /// <summary>
    /// Two opposite corners of the unrotated rectangle, in pixels. After a rotation the first may
    /// have the larger x or y. Rounding hides the error of scales such as 2/3.
    /// </summary>
    private static (float, float, float, float) Box(CanvasRect rect)
    {
        Vector3 low = rect.WorldCorners[0],
            high = rect.WorldCorners[2];
        return (MathF.Round(low.X, 2), MathF.Round(low.Y, 2), MathF.Round(high.X, 2), MathF.Round(high.Y, 2));
    }

    [Fact]
    public void A_canvas_is_1080_units_high_and_aligned_to_pixels()
    {
        using var client = new Client(new AppOptions { Width = 1280, Height = 720 });
        var screen = Screen();
        Assert.Equal((0, 0, 1280, 720), Box(screen));
        Assert.Equal((1920f, 1080f), (screen.Rect.Width, screen.Rect.Height));
        // The upper right corner is 30 units away from both sides.
        var part = Place(screen, Vector2.One, new(-30, -30), new(300, 60));
        Assert.Equal((1060, 660, 1260, 700), Box(part));
        // A new pivot keeps the position value, so the rectangle moves.
        part.Pivot = new(0, 1);
        // The pivot is now the upper left corner, so that corner lies where the upper right one
        // was, at (1260, 700).
        Assert.Equal((1260, 660, 1460, 700), Box(part));
        Assert.Equal(new Vector2(-30, -30), part.AnchoredPosition);
        part.EulerAngles = new(0, 0, 90);
        // The rectangle turns counter-clockwise around (1260, 700). Its lower left corner was 40
        // pixels below that point and is now 40 to the right, and its upper right corner was 200
        // to the right and is now 200 above.
        Assert.Equal((1300, 700, 1260, 900), Box(part));
    }

    /// <summary>
    /// The scale is the smaller of width / 1920 and height / 1080. For 1280 by 960 that is 2/3,
    /// which gives 1440 units of height, and for 2560 by 1080 it is 1, which leaves 2560 units of
    /// width.
    /// </summary>
    [Theory]
    [InlineData(1280, 960, 1920, 1440)]
    [InlineData(1280, 800, 1920, 1200)]
    [InlineData(2560, 1080, 2560, 1080)]
    public void A_canvas_is_at_least_1920_by_1080_units_on_every_screen(int width, int height, float units, float unitsHigh)
    {
        using var client = new Client(new AppOptions { Width = width, Height = height });
        var screen = Screen();
        Assert.Equal((0, 0, width, height), Box(screen));
        Assert.Equal((units, unitsHigh), (screen.Rect.Width, screen.Rect.Height));
    }

    private sealed class Reader : Component
    {
        public Rect Seen;

        /// <summary>
        /// This hook runs while Clone is still at work, so the copy must already have its size from
        /// the layout.
        /// </summary>
        protected internal override void OnCreated() => Seen = this.CanvasRect.Rect;
    }

    [Fact]
    public void Sizes_are_always_up_to_date()
    {
        using var client = new Client();
        var screen = Screen();
        var column = Place(screen, new(0, 1), new(0, 0), new(400, 0), typeof(VerticalGroup), typeof(FitContent));
        // Only the height follows the content, while the width stays 400.
        column.GetComponent<FitContent>()!.Width = false;
        var group = column.GetComponent<VerticalGroup>()!;
        (group.FillAcross, group.Padding, group.Spacing) = (true, new(10, 20, 10, 20), new(0, 6));
        Place(column, new(0, 1), default, new(50, 100));
        var last = Place(column, new(0, 1), default, new(50, 40), typeof(Reader));
        Assert.Equal(20 + 100 + 6 + 40 + 20, column.Rect.Height);
        // The width of 400 without 10 units of padding on the left and on the right.
        Assert.Equal(380, last.Rect.Width);
        Assert.Equal(-126, last.LocalPosition.Y);

        // Sizes must also be known while the object is hidden, and in the first hook of a new copy.
        column.SceneObject.SetActive(false);
        column.GetChild(0).SceneObject.SetActive(false);
        // Only the part of 40 is left between the paddings of 20, and the spacing goes away with
        // the hidden part.
        Assert.Equal(80, column.Rect.Height);
        column.SceneObject.SetActive(true);
        Assert.Equal(380, EngineObject.Clone(last.SceneObject, column).GetComponent<Reader>()!.Seen.Width);
        // The first part is still hidden, so the column holds the last part and its copy: 20 + 40
        // + 6 + 40 + 20.
        Assert.Equal(126, column.Rect.Height);
        // Objects that are about to be destroyed take no space.
        EngineObject.Destroy(last.SceneObject);
        Assert.Equal(80, column.Rect.Height);
    }

    [Fact]
    public void Layout_groups_respect_the_wishes_of_their_elements()
    {
        using var client = new Client();
        var row = Place(Screen(), new(0, 1), default, new(500, 60), typeof(HorizontalGroup));
        row.GetComponent<HorizontalGroup>()!.Spacing = new(10, 0);
        row.GetComponent<HorizontalGroup>()!.Align = Align.Left;
        var first = Place(row, default, default, new(100, 40));
        var grows = Place(row, default, default, new(1, 40), typeof(LayoutElement));
        grows.GetComponent<LayoutElement>()!.Grow = 1;
        var last = Place(row, default, default, new(80, 40), typeof(LayoutElement));
        last.GetComponent<LayoutElement>()!.PreferredWidth = 90;
        // The part that grows gets what remains of 500 after the others and two gaps: 500 - 100 -
        // 90 - 20 = 290. PreferredWidth takes precedence over the size of 80.
        Assert.Equal((100f, 290f, 90f), (first.Rect.Width, grows.Rect.Width, last.Rect.Width));
        // The x is 100 + 10 + 290 + 10. Align.Left centres vertically: (60 - 40) / 2 = 10.
        Assert.Equal(new Vector2(410, 10), Corner(last));
        last.GetComponent<LayoutElement>()!.Ignore = true;
        // An ignored element takes neither width nor a gap: 500 - 100 - 10.
        Assert.Equal(390, grows.Rect.Width);
        (grows.GetComponent<LayoutElement>()!.Grow, grows.GetComponent<LayoutElement>()!.Shrink) = (0, true);
        // Without Grow the part keeps its own width of 1. Shrink matters only when its own width
        // exceeds the room, as with 1000 below.
        Assert.Equal(1, grows.Rect.Width);
        grows.SizeDelta = new(1000, 40);
        Assert.Equal(390, grows.Rect.Width);

        var grid = Place(Screen(), new(0, 1), default, new(320, 0), typeof(GridGroup), typeof(FitContent));
        (grid.GetComponent<GridGroup>()!.CellSize, grid.GetComponent<GridGroup>()!.Spacing) = (new(100, 50), new(10, 5));
        grid.GetComponent<FitContent>()!.Width = false;
        for (int i = 0; i < 4; i++)
            Place(grid, default, default, new(1, 1));
        // Three cells and two gaps fill the 320 units exactly, so the fourth cell starts a second
        // row: 50 + 5 + 50.
        Assert.Equal(105, grid.Rect.Height);
        Assert.Equal(new Vector2(0, 55), Corner((CanvasRect)grid.GetChild(3)));
    }

    [Fact]
    public void Margins_can_leave_out_a_side()
    {
        using var client = new Client();
        var part = Place(Screen(), default, default, default);
        part.SetPlace("Size", "300 48");
        // The second number is the distance from the bottom and the third that from the right. An
        // underscore leaves a side free, and the size set before then applies, so the order of
        // these two calls matters.
        part.SetPlace("Stretch", "_ 12 24 _");
        Assert.Equal(new Rect(-300, 0, 300, 48), part.Rect);
        Assert.Equal((1064, 8, 1264, 40), Box(part));
        part.SetPlace("Stretch", "8 72 8 8");
        // Both sides take 8 units from 1920, and 72 and 8 are taken from 1080.
        Assert.Equal((1904f, 1000f), (part.Rect.Width, part.Rect.Height));
        Assert.Throws<FormatException>(() => part.SetPlace("Stretch", "1 2"));
    }

    [Fact]
    public void Texts_are_measured_without_a_window()
    {
        using var client = new Client();
        var label = Place(Screen(), default, default, new(200, 100), typeof(Label)).GetComponent<Label>()!;
        label.FontSize = 100;
        label.Text = "Яңа көн, Үҗәт Һәм";
        Assert.InRange(label.PreferredSize.X, 850, 1000);
        Assert.Equal(135, label.PreferredSize.Y);
        // Characters that the font lacks are as wide as the box that replaces them.
        label.Text = "\u3042";
        Assert.Equal(70, label.PreferredSize.X);
        label.FontSize = 20;
        label.Text = "one two three four five six seven";
        label.Wrap = true;
        Assert.Equal(200, label.PreferredSize.X);
        // A line is 1.35 times as high as the font size, as with 135 above. At size 20 that is 27,
        // so the text has wrapped into two lines.
        Assert.Equal(54, label.PreferredSize.Y, 0.01);
    }

    [Fact]
    public void Markup_changes_letters_only_where_it_is_allowed()
    {
        using var client = new Client();
        var label = Place(Screen(), default, default, new(200, 100), typeof(Label)).GetComponent<Label>()!;
        label.Text = "a<color=#FF000080>b<size=40>c</size></color><b>d</b> < e <x>";
        var letters = label.Layout.Letters;
        // A lone < and an unknown tag such as <x> remain as text.
        Assert.Equal("abcd < e <x>", string.Concat(letters.Select(l => l.Sign)));
        // The c takes its colour from the outer tag and its size from the inner one. The d comes
        // after both are closed and has no colour of its own.
        Assert.Equal((Color.Parse("#FF000080"), 40f), (letters[2].Color, letters[2].Size));
        Assert.Equal((Weight.Bold, null), (letters[3].Weight, letters[3].Color));
        label.Markup = false;
        Assert.Equal(label.Text.Length, label.Layout.Letters.Count);
        (label.Cut, label.Text) = (true, "A name that is far too long for the room that it has");
        // The lower bound makes sure that no more is cut off than necessary.
        Assert.InRange(label.Layout.Width, 150, 200);

        // An empty label in a rectangle that has no room left.
        label.Text = "";
        label.CanvasRect.SizeDelta = new(-20, 100);
        Assert.Equal(0, label.Layout.Width);
    }

    [Fact]
    public void Changed_pictures_keep_their_place_in_the_atlas_and_small_ones_keep_their_colours()
    {
        using var client = new Client();
        var texture = new Texture(64, 64);
        // The place is requested before the texture has its colours, so the later Apply has to
        // update a picture that is already in the atlas.
        var shown = CanvasPictures.Current.Texture(texture, 30);
        // A pixel has four bytes, so a step of 8 sets red and opacity in every second pixel.
        for (int i = 0; i < texture.Rgba.Length; i += 8)
            (texture.Rgba[i], texture.Rgba[i + 3]) = (200, 255);
        texture.Apply();
        Assert.Equal(shown, CanvasPictures.Current.Texture(texture, 30));
        var atlas = PictureAtlas.Current.Texture;
        var at = shown.Low * atlas.Width;
        // The 64 pixels are halved to 32, the smallest half that still covers the requested 30.
        Assert.Equal(32, (shown.High.X - shown.Low.X) * atlas.Width, 0.01);
        var drawn = atlas.NewParts[^1];
        Assert.Equal((at.X - 1, at.Y - 1, 34, 34), (drawn.X, drawn.Y, drawn.Width, drawn.Height));
        // Every second column is transparent. The average has half the opacity but the same colour. The border repeats the edge, so that an
        // enlarged picture fills its rectangle.
        Assert.All(drawn.Rgba.ToArray().Chunk(4), pixel => Assert.Equal([200, 0, 0, 128], pixel));
    }
}
