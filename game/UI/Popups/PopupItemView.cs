/*
 * Holds the parts of one menu row, which PopupMenu.AddItem fills in on a clone of its template.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>Displays a <see cref="PopupMenuItem"/>.</summary>
public sealed class PopupItemView : View
{
    [Field]
    private Label _text = null!;

    [Field]
    private Image? _icon;

    [Field]
    private SceneObject _splitLine = null!;

    public Label Text => _text;
    public SceneObject SplitLine => _splitLine;
    public Image? Icon => _icon;
    public Action? ClickAction { get; set; }

    /// <summary>
    /// ClickAction is read at click time, so it can be assigned after this subscription.
    /// </summary>
    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += () => ClickAction?.Invoke();
}
