using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>A texture that cameras and <see cref="Graphics"/> draw to. Without a graphics device it remains black.</summary>
public sealed class RenderTarget : Texture
{
    private static readonly PerApp<List<RenderTarget>> _free = new(() => []);

    internal GpuTarget? GpuTarget;

    private RenderTarget(int width, int height, bool hasDepth)
        : base(width, height, []) => HasDepth = hasDepth;

    public bool HasDepth { get; }

    /// <summary>Returns a target from the pool or a new one. Its content is undefined.</summary>
    public static RenderTarget Get(int width, int height, bool depth)
    {
        var free = _free.Value;
        for (int i = 0; i < free.Count; i++)
        {
            var target = free[i];
            if (target.Width != width || target.Height != height || target.HasDepth != depth)
                continue;
            free.RemoveAt(i);
            return target;
        }
        return new(width, height, depth) { Repeats = false, HasMipmaps = false };
    }

    /// <summary>Returns the target to the pool.</summary>
    public void Release()
    {
        var free = _free.Value;
        if (free.Contains(this))
            return;
        free.Add(this);
        if (free.Count <= 16)
            return;
        Destroy(free[0]);
        free.RemoveAt(0);
    }

    /// <summary>Copies the lower left part of the target to a texture.</summary>
    public void ReadPixels(Texture into)
    {
        if (DrawnWorld.Current.Device is not { } device)
            return;
        Array.Clear(into.Rgba);
        device.Read(this, into);
        into.Apply();
    }
}
