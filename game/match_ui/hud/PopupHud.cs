namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// A screen of the match that is shown above the others without hiding them. It is loaded from the scene with the name of its class.
/// </summary>
/// <typeparam name="T">The class of the screen.</typeparam>
public abstract class PopupHud<T> : Vashmere.UI.PopupController
    where T : PopupHud<T>
{
    private static readonly PerApp<T?> _instance = new();

    private CanvasGroup? _rootCanvasGroup;

    /// <summary>Null until it is loaded.</summary>
    public static T? Instance => _instance.Value;

    /// <summary>Loads the screen from its scene. It is active at once.</summary>
    public static IEnumerator Load(Transform parent)
    {
        yield return PrefabLoader.Instance.Load<T>(typeof(T).Name);
        _instance.Value = PrefabLoader.Instance.Take<T>(parent, active: true);
    }

    public override void Initialize()
    {
        base.Initialize();
        _rootCanvasGroup = MatchCanvas.Group;
    }

    /// <summary>The screen is drawn in the order of its siblings.</summary>
    protected override void AddCanvas() { }

    /// <summary>The screen reacts to the back key.</summary>
    public override bool IsVisible =>
        CanvasGroup!.BlocksPointer && (CanvasGroup.IgnoreParents || _rootCanvasGroup is { BlocksPointer: true });

    public override void Open()
    {
        if (!IsOpened)
            base.Open();
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        if (_rootCanvasGroup != null)
            _rootCanvasGroup.BlocksPointer = !visible;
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
