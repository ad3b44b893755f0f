using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A full-screen effect of a grenade.</summary>
public abstract class GrenadeEffectController : View
{
    private GrenadeEffectEmitter _emitter = null!;
    private WeaponId _kind;

    protected RawImage Image { get; private set; } = null!;
    protected GrenadeEffectParameters Parameters { get; private set; } = null!;

    /// <summary>Called once, when it is created.</summary>
    public virtual void Init(GrenadeEffectEmitter emitter, WeaponId kind, GrenadeEffectParameters parameters)
    {
        (_emitter, _kind, Parameters) = (emitter, kind, parameters);
        Image = AddFullScreenImage(SceneObject);
        // Leave out the edges of the picture, because they are faded.
        Image.Part = new(0.1f, 0.1f, 0.8f, 0.8f);
        SceneObject.SetActive(false);
    }

    /// <param name="viewer">The player whom the camera shows.</param>
    public abstract void Play(Vector3 position, PlayerController? viewer);

    /// <summary>Ends the effect, so that it can be played again.</summary>
    public virtual void Stop()
    {
        SceneObject.SetActive(false);
        _emitter.Release(_kind, this);
    }

    protected static RawImage AddFullScreenImage(SceneObject o)
    {
        var image = o.AddComponent<RawImage>();
        image.TakesPointer = false;
        Stretch(image.CanvasRect);
        return image;
    }

    internal static void Stretch(CanvasRect rect)
    {
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        (rect.AnchoredPosition, rect.SizeDelta) = (Vector2.Zero, Vector2.Zero);
    }
}
