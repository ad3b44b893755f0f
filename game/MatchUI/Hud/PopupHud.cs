namespace Korvanth.Vashmere.Game.UI;

/// <summary>A popup of the match. It does not hide other screens. It is in a scene named after its class.</summary>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class PopupHud<T> : Vashmere.UI.PopupController
    where T : PopupHud<T>
{
    private static readonly PerApp<T?> _instance = new();

    private CanvasGroup? _rootCanvasGroup;

    /// <summary>The instance, or null if it is not loaded.</summary>
    public static T? Instance => _instance.Value;

    /// <summary>Loads the popup from its scene. It is active at first.</summary>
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

    /// <summary>Does nothing, because the popup uses the match's canvas.</summary>
    protected override void AddCanvas() { }

    /// <summary>Whether the back key applies to this popup.</summary>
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

    protected override bool ClosesAtEnd => false;

    public override void Deinitialize()
    {
        base.Deinitialize();
        if (_instance.Value == this)
            _instance.Value = null;
    }
}
