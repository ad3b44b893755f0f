namespace Quillon.ColorPicker;

/// <summary>
/// A square on which the player picks saturation and value. While the <see cref="Dropper"/> is active, it shows the pixels around the
/// pointer instead.
/// </summary>
public sealed class ColorPalette : Korvanth.Vashmere.UI.ColorFields.ColorPalette
{
    [Field]
    private CanvasRect _dropperSelectionMarker = null!;

    protected override int Side => 512;

    public Vector2 MarkerPosition => Marker.AnchorMin;

    /// <param name="block">A square block of pixels, row by row from the bottom.</param>
    public void ShowEnlargedPixels(ReadOnlySpan<Color> block)
    {
        int lines = (int)MathF.Sqrt(block.Length),
            size = Side / lines;
        var pixels = new Color[Side * Side];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = block[i / Side / size * lines + i % Side / size];
        ShowPixels(pixels);
    }

    public void ShowDropperMarker(bool on)
    {
        Marker.SceneObject.SetActive(!on);
        _dropperSelectionMarker.SceneObject.SetActive(on);
    }
}
