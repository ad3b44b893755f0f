namespace Korvanth.Engine;

/// <summary>A piece of a texture, as canvases show it, or an icon.</summary>
public sealed class Sprite : EngineObject
{
    /// <param name="area">In pixels from the lower left corner; the whole texture when not given.</param>
    /// <param name="pivot">0 to 1 of its size; the centre when not given.</param>
    public Sprite(Texture texture, Rect? area = null, Vector2? pivot = null)
    {
        Texture = texture;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
        Pivot = pivot ?? new(0.5f);
    }

    /// <summary>An icon is drawn anew for each size, so it has no texture.</summary>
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

    /// <summary>In pixels; an icon is 24 high.</summary>
    public Vector2 Size => new(Area.Width, Area.Height);
}
