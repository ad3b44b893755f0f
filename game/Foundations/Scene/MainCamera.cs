/*
 * Gives static access to the main camera: OnCreated registers the component, OnDestroyed clears
 * it, and Instance searches the scenes when none is registered and throws if that finds nothing.
 */
namespace Korvanth.Vashmere.Core;

/// <summary>Marks the scene's main camera, so that code can find it quickly.</summary>
public sealed class MainCamera : Component
{
    private static readonly PerApp<MainCamera?> _instance = new();

    private Transform? _cachedTransform;

    /// <summary>
    /// Null until OnCreated has run, despite the non-nullable type.
    /// </summary>
    public Camera Camera { get; private set; } = null!;

    public Transform CachedTransform
    {
        get
        {
            if (_cachedTransform == null)
                _cachedTransform = Transform;
            return _cachedTransform!;
        }
    }

    public static MainCamera Instance
    {
        get
        {
            // A successful search is stored, so later calls skip it.
            if (_instance.Value == null)
                _instance.Value = Scenes.FindFirst<MainCamera>();
            return _instance.Value != null ? _instance.Value : throw new InvalidOperationException("MainCamera not found");
        }
    }

    protected override void OnCreated()
    {
        _instance.Value = this;
        Camera = this.GetRequireComponent<Camera>();
    }

    protected override void OnDestroyed() => _instance.Value = null;
}
