namespace Korvanth.Vashmere.UI;

/// <summary>Graphics that are seen in one of two colours.</summary>
public sealed class GraphicsColor
{
    [Field]
    private Graphic[] _graphics = [];

    [Field]
    private Color _colorA = Color.White;

    [Field]
    private Color _colorB = Color.White;

    public void ApplyColorA() => Apply(_colorA);

    public void ApplyColorB() => Apply(_colorB);

    private void Apply(Color color)
    {
        foreach (var graphic in _graphics)
            graphic.Color = color;
    }
}

/// <summary>A part of a screen that has two faces: all its colours change with one call.</summary>
public sealed class GraphicsColorSet
{
    [Field]
    private GraphicsColor[] _graphicsColorSet = [];

    public void ApplyColors(bool useColorA)
    {
        foreach (var color in _graphicsColorSet)
            if (useColorA)
                color.ApplyColorA();
            else
                color.ApplyColorB();
    }
}
