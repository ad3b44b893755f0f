namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// A full screen of the match, which lies in a scene named after its class. One that blurs what is behind it takes the place of all that
/// is shown while one plays.
/// </summary>
/// <typeparam name="T">The screen itself.</typeparam>
public abstract class Hud<T> : Vashmere.UI.Controller
    where T : Hud<T>
{
    private static readonly PerApp<T?> _instance = new();

    /// <summary>Shows the world behind, blurred. A screen with one needs a canvas of its own.</summary>
    [Field]
    private BlurImage? _blurImage;

    private CanvasGroup _rootCanvasGroup = null!;

    /// <summary>Null before it is loaded. Some matches never load it.</summary>
    public static T? Instance => _instance.Value;

    protected MainCamera MainCamera { get; private set; } = null!;

    /// <summary>Brings it out of its scene, switched off.</summary>
    /// <param name="scene">Null for the scene with the name of the class.</param>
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

    /// <summary>The back key is for this screen.</summary>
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
        // Hidden, it stays switched on until its closing animation has ended.
        if (initial)
            SceneObject.SetActive(false);
        else if (visible || Animator == null)
            SceneObject.SetActive(visible);
    }

    protected override void OnDestroyed() => End();

    public override void Shutdown() => End();

    private void End()
    {
        if (IsInitialized)
            Deinitialize();
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        if (_instance.Value == this)
            _instance.Value = null;
    }
}
