namespace Korvanth.Vashmere.UI;

/// <summary>Graphics that can switch between two colours together.</summary>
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

/// <summary>Switches all colours of a view between two versions.</summary>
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
