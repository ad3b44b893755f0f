using System.Globalization;

namespace Korvanth.Engine;

// Reads the position and size of a rectangle from its attributes in a content file.
public sealed partial class CanvasRect
{
    /// <summary>The attributes of a rectangle in content files, in the order in which they are applied.</summary>
    private static readonly string[] _attributes =
    [
        "Anchor",
        "AnchorMin",
        "AnchorMax",
        "Pivot",
        "Position",
        "Size",
        "Stretch",
        "Euler",
        "Scale",
    ];

    internal override IReadOnlyList<string> PlaceAttributes => _attributes;

    internal override void SetPlace(string attribute, string text)
    {
        switch (attribute)
        {
            case "Anchor":
                AnchorMin = AnchorMax = Pivot = Pair(text);
                break;
            case "AnchorMin":
                AnchorMin = Pair(text);
                break;
            case "AnchorMax":
                AnchorMax = Pair(text);
                break;
            case "Pivot":
                Pivot = Pair(text);
                break;
            case "Position":
                HoldMiddle();
                AnchoredPosition = Pair(text);
                break;
            case "Size":
                HoldMiddle();
                SizeDelta = Pair(text);
                break;
            case "Stretch":
                Stretch(text);
                break;
            default:
                base.SetPlace(attribute, text);
                break;
        }
    }

    // A rectangle with a size or position but no anchor is centred instead of stretched.
    private void HoldMiddle()
    {
        if (_anchorMin == Vector2.Zero && _anchorMax == Vector2.One && _sizeDelta == Vector2.Zero)
            AnchorMin = AnchorMax = new(0.5f);
    }

    // Margins in the order left, bottom, right, top. With "_" for a side, the rectangle keeps its size and is attached to the opposite
    // side.
    private void Stretch(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 1)
            parts = [parts[0], parts[0], parts[0], parts[0]];
        if (parts.Length != 4)
            throw new FormatException($"\"{text}\" are no margins; expected one number, or left, bottom, right and top");
        for (int axis = 0; axis < 2; axis++)
        {
            float? low = parts[axis] == "_" ? null : Number(parts[axis]),
                high = parts[axis + 2] == "_" ? null : Number(parts[axis + 2]);
            var (min, max, pivot, at, size) = (low, high) switch
            {
                ({ } l, { } h) => (0f, 1f, 0.5f, (l - h) / 2, -l - h),
                ({ } l, null) => (0f, 0f, 0f, l, _sizeDelta[axis]),
                (null, { } h) => (1f, 1f, 1f, -h, _sizeDelta[axis]),
                _ => (0.5f, 0.5f, 0.5f, 0f, _sizeDelta[axis]),
            };
            _anchorMin[axis] = min;
            _anchorMax[axis] = max;
            _pivot[axis] = pivot;
            _anchoredPosition[axis] = at;
            _sizeDelta[axis] = size;
        }
        LayoutChanged();
    }

    private static Vector2 Pair(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length switch
        {
            1 => new(Number(parts[0])),
            2 => new(Number(parts[0]), Number(parts[1])),
            _ => throw new FormatException($"\"{text}\" are not two numbers"),
        };
    }

    private static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"\"{text}\" is no number");

    /// <summary>Only rectangles have this attribute, so the object belongs to a canvas.</summary>
    internal static bool HasOwn(string attribute) => attribute is not ("Position" or "Euler" or "Scale") && _attributes.Contains(attribute);
}
