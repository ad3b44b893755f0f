namespace Korvanth.Engine;

/// <summary>A part of a texture or an icon, for canvases.</summary>
public sealed class Sprite : EngineObject
{
    /// <param name="area">In pixels from the lower left corner. Null for the whole texture.</param>
    /// <param name="pivot">From 0 to 1. Null for the centre.</param>
    public Sprite(Texture texture, Rect? area = null, Vector2? pivot = null)
    {
        Texture = texture;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
        Pivot = pivot ?? new(0.5f);
    }

    /// <summary>An icon has no texture, because it is drawn separately for each size.</summary>
    internal Sprite(IconPath icon)
    {
        Icon = icon;
        Area = new(0, 0, icon.Width, icon.Height);
        Pivot = new(0.5f);
    }

    public Texture? Texture { get; }
    internal IconPath? Icon { get; }
    public Rect Area { get; }
    public Vector2 Pivot { get; }

    /// <summary>In pixels. Icons have a height of 24.</summary>
    public Vector2 Size => new(Area.Width, Area.Height);
}
