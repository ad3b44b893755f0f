namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// A full screen of the match, which is in a scene named after its class. While a screen with a blurred background is open, the normal
/// display of the match is hidden.
/// </summary>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class Hud<T> : Vashmere.UI.Controller
    where T : Hud<T>
{
    private static readonly PerApp<T?> _instance = new();

    /// <summary>The blurred background. A screen with one needs its own canvas.</summary>
    [Field]
    private BlurImage? _blurImage;

    private CanvasGroup _rootCanvasGroup = null!;

    /// <summary>The instance, or null if it is not loaded. Some matches never load it.</summary>
    public static T? Instance => _instance.Value;

    protected MainCamera MainCamera { get; private set; } = null!;

    /// <summary>Loads the screen from its scene. It is inactive at first.</summary>
    /// <param name="scene">The scene. If null, it is the scene with the name of the class.</param>
    public static IEnumerator Load(Transform parent, string? scene = null)
    {
        yield return PrefabLoader.Instance.Load<T>(string.IsNullOrEmpty(scene) ? typeof(T).Name : scene);
        _instance.Value = PrefabLoader.Instance.Take<T>(parent, active: false);
    }

    public override void Initialize()
    {
        base.Initialize();
        MainCamera = MainCamera.Instance;
        _rootCanvasGroup = MatchCanvas.Group;
        if (_blurImage == null)
            return;
        _blurImage.Initialize(MainCamera.Camera, ResourceLoader.Load<BlurProfile>("Settings/BlurHud"));
        CanvasGroup!.IgnoreParents = true;
    }

    /// <summary>Whether the back key applies to this screen.</summary>
    public override bool IsVisible => CanvasGroup!.BlocksPointer && (CanvasGroup.IgnoreParents || _rootCanvasGroup.BlocksPointer);

    public override void Open()
    {
        if (IsOpened)
            return;
        base.Open();
        if (_blurImage != null)
            _blurImage.Blur();
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        if (_blurImage == null || _rootCanvasGroup == null)
            return;
        _rootCanvasGroup.Alpha = visible ? 0 : 1;
        _rootCanvasGroup.BlocksPointer = !visible;
    }

    protected override void ApplyActivation(bool visible, bool initial)
    {
        // While it closes, the object stays active until the animation has ended.
        if (initial)
            SceneObject.SetActive(false);
        else if (visible || Animator == null)
            SceneObject.SetActive(visible);
    }

    protected override bool ClosesAtEnd => false;

    public override void Deinitialize()
    {
        base.Deinitialize();
        if (_instance.Value == this)
            _instance.Value = null;
    }
}
