namespace Korvanth.Vashmere.UI;

/// <summary>A context menu with an arrow that points to the clicked position. A click anywhere else closes it.</summary>
public class PopupMenu : View
{
    private const int AboveEverything = 32767;

    [Field]
    private CanvasRect _leftArrow = null!;

    [Field]
    private CanvasRect _rightArrow = null!;

    [Field]
    private PopupItemView _itemView = null!;

    private static readonly PerApp<PopupMenu?> _open = new();

    /// <summary>Whether a popup menu is open. The Escape key closes it before anything else.</summary>
    public static bool IsAnyOpen => _open.Value != null && _open.Value.IsShown;

    private readonly List<PopupItemView> _itemViews = [];
    private CanvasRect _menuRect = null!;
    private CanvasRect _rootRect = null!;
    private PopupItemView? _lastItemView;
    private Canvas? _blocker;
    private CanvasGroup _blockerGroup = null!;

    /// <summary>Runs before the menu is shown, so that its owner can show and hide items.</summary>
    public Action? Opening { get; set; }
    public Action<PopupMenuItem>? ItemSelected { get; set; }
    public Action? Closed { get; set; }
    public List<PopupMenuItem> Items { get; } = [];

    /// <summary>Covers the screen below the menu and catches all clicks.</summary>
    public sealed class BlockerElement : Component, IPointerClick, IPointerGround
    {
        public Action<PointerEvent>? Clicked { get; set; }

        public void OnPointerClick(PointerEvent e)
        {
            Clicked?.Invoke(e);
            SoundManager.Instance.PlayClick();
        }
    }

    protected override void OnCreated()
    {
        _menuRect = this.CanvasRect;
        _itemView.SceneObject.SetActive(false);
        _rootRect = GetComponentsInParents<Canvas>(inactive: true)[^1].CanvasRect;
        _blocker = CreateBlocker(_rootRect);
        _blockerGroup = _blocker.AddComponent<CanvasGroup>();
        Transform.SetParent(_blocker.Transform, false);
        _blocker.SceneObject.SetActive(false);
    }

    protected virtual Canvas CreateBlocker(CanvasRect parent)
    {
        var blocker = new SceneObject(Name + "_Popup", typeof(Image), typeof(BlockerElement), typeof(Canvas));
        blocker.Transform.SetParent(parent, false);
        var ground = blocker.GetRequireComponent<Image>();
        (ground.Color, ground.TakesPointer) = (Color.Clear, true);
        blocker.GetRequireComponent<BlockerElement>().Clicked = _ => Hide();
        var canvas = blocker.GetRequireComponent<Canvas>();
        canvas.Order = AboveEverything;
        return canvas;
    }

    private bool IsShown => _blocker != null && _blocker.SceneObject.Active;

    protected override void OnFrame()
    {
        if (!IsShown || Dialogs.AreOpen || !Input.KeyUp(Key.Escape))
            return;
        Input.Use(Key.Escape);
        Hide();
    }

    public void AddItem(PopupMenuItem item)
    {
        ShowLastLine(true);
        var view = Clone(_itemView, _itemView.Transform.Parent);
        view.ClickAction = () =>
        {
            ItemSelected?.Invoke(item);
            Hide();
            SoundManager.Instance.PlayTabClick();
        };
        view.SceneObject.SetActive(true);
        view.Text.Text = item.Text;
        if (view.Icon != null)
            view.Icon.Sprite = item.Icon;
        view.SplitLine.SetActive(false);
        Items.Add(item);
        _itemViews.Add(view);
        _lastItemView = view;
    }

    public void SetItemVisible(PopupMenuItem item, bool visible) => _itemViews[Items.IndexOf(item)].SetVisible(visible);

    /// <summary>Updates the lines between items. Call it after showing or hiding items.</summary>
    public void ApplyChanges()
    {
        ShowLastLine(true);
        _lastItemView = _itemViews.FindLast(v => v.IsVisible);
        ShowLastLine(false);
    }

    private void ShowLastLine(bool shown)
    {
        if (_lastItemView != null)
            _lastItemView.SplitLine.SetActive(shown);
    }

    /// <param name="x">The position on the screen, in pixels.</param>
    /// <param name="preferRight">The side on which the menu opens if there is enough room.</param>
    public virtual void Show(float x, float y, bool preferRight)
    {
        Opening?.Invoke();
        Show();
        _blocker!.SceneObject.SetActive(true);
        _open.Value = this;
        _blockerGroup.IgnoreParents = true;
        float scale = _blocker.Scale,
            arrow = _leftArrow.Rect.Width * _leftArrow.Pivot.X;
        Vector2 at = new Vector2(x, y) / scale,
            size = _menuRect.Rect.Size,
            room = _rootRect.Rect.Size;
        bool opensLeft = preferRight ? size.X + arrow + at.X > room.X : at.X - arrow - size.X > 0;
        var pivot = new Vector2(opensLeft ? 1 : 0, VerticalPivot(at.Y, size.Y, room.Y));
        _leftArrow.SceneObject.SetActive(!opensLeft);
        _rightArrow.SceneObject.SetActive(opensLeft);
        var shown = opensLeft ? _rightArrow : _leftArrow;
        shown.AnchorMin = shown.AnchorMax = shown.AnchorMin with { Y = pivot.Y };
        _menuRect.Pivot = pivot;
        _menuRect.Position = new(x + (opensLeft ? -arrow : arrow) * scale, y, 0);
    }

    // Centres the menu on the point, but keeps it on the screen.
    private static float VerticalPivot(float y, float height, float room) =>
        y + height / 2 > room ? 1 - (room - y) / height
        : y - height / 2 < 0 ? y / height
        : 0.5f;

    public override void Hide()
    {
        base.Hide();
        if (_blocker == null)
            return;
        _blockerGroup.IgnoreParents = false;
        _blocker.SceneObject.SetActive(false);
        Closed?.Invoke();
    }
}
