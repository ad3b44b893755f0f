namespace Korvanth.Vashmere.UI;

/// <summary>
/// A question or message. The player answers it with one of its buttons: Enter presses the first one, Escape the last one.
/// <see cref="Result"/> can still be read after the dialog was closed. It is null if the dialog was closed without an answer.
/// </summary>
public sealed class Dialog : View
{
    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _contentText = null!;

    [Field]
    private SceneObject? _contentImage;

    /// <summary>Template for the first button. All others use <see cref="_commonButton"/>.</summary>
    [Field]
    private Button _positiveButton = null!;

    [Field]
    private Button _commonButton = null!;

    [Field]
    private CanvasRect _rectTransform = null!;

    [Field]
    private SceneObject _progressIndicator = null!;

    private Graphic _backdrop = null!;
    private Color _backdropColor;
    private Action<DialogButton>? _resultCallback;
    private bool _isClicked;
    private readonly List<Button> _buttons = [];

    public DialogButton? Result { get; private set; }
    public bool HideOnClick { get; set; } = true;
    public string Title => _titleText.Text;
    public string Message => _contentText.Text;

    protected override void OnCreated()
    {
        _positiveButton.SceneObject.SetActive(false);
        _commonButton.SceneObject.SetActive(false);
        _backdrop = this.GetRequireComponent<Graphic>();
        _backdropColor = _backdrop.Color;
        _progressIndicator.SetActive(true);
    }

    internal void SetTitle(string title) => _titleText.Text = title;

    public void SetMessage(string message)
    {
        _contentText.Text = message;
        _contentText.SceneObject.SetActive(true);
        if (_contentImage != null)
            _contentImage.SetActive(false);
    }

    /// <summary>Adds a copy of the content below the message.</summary>
    public void AddContent(DialogContent template)
    {
        var content = Clone(template, _rectTransform);
        content.Transform.SiblingIndex = _contentText.Transform.Parent!.SiblingIndex + 1;
        content.SetDialog(this);
        content.Show();
    }

    public void AddButtons(params DialogButton[] buttons)
    {
        foreach (var button in buttons)
            AddButton(button);
    }

    /// <summary>Adds a button. The first one is highlighted as the default answer.</summary>
    public void AddButton(DialogButton button)
    {
        var template = _buttons.Count == 0 ? _positiveButton : _commonButton;
        var made = Clone(template, template.Transform.Parent);
        _buttons.Add(made);
        made.GetComponentInChildren<Label>(inactive: true)!.Text = button.Name;
        made.Clicked += () =>
        {
            _isClicked = true;
            Result = button;
        };
        // Each new button is placed to the left, so the default answer stays at the right.
        made.Transform.SetFirst();
        made.SceneObject.SetActive(true);
        _progressIndicator.SetActive(false);
        if (_buttons.Count >= 3)
            _rectTransform.SetWidth(_rectTransform.Rect.Width + made.CanvasRect.Rect.Width);
    }

    public override void Show()
    {
        base.Show();
        _positiveButton.Transform.Parent!.SceneObject.SetActive(_buttons.Count > 0);
        SoundManager.Instance.PlayDialogFadeIn();
    }

    /// <summary>Destroys the dialog. It can't be shown again.</summary>
    public override void Hide()
    {
        base.Hide();
        Destroy(SceneObject);
    }

    public void ShowWithCallback(Action<DialogButton> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        _resultCallback = action;
        base.Show();
        StartRoutine(WaitForResult());
    }

    /// <summary>Shows the dialog and waits for the answer.</summary>
    public IEnumerator WaitForResult()
    {
        Show();
        while (!_isClicked && this != null)
            yield return null;
        // The dialog was destroyed with its scene.
        if (this == null)
            yield break;
        _resultCallback?.Invoke(Result!);
        if (!HideOnClick)
            yield break;
        yield return null;
        Hide();
    }

    protected override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        Dialogs.SetOpen(this, visible);
    }

    protected override void OnDestroyed() => Dialogs.SetOpen(this, false);

    protected override void OnFrame()
    {
        if (!Dialogs.IsTop(this))
            return;
        if (Input.KeyUp(Key.Escape))
        {
            // The screens below must not react to the key.
            Input.Use(Key.Escape);
            Press(_buttons.LastOrDefault());
        }
        else if (Input.KeyUp(Key.Enter) && KeyWalk.Chosen == null)
            Press(_buttons.FirstOrDefault());
    }

    private void Press(Button? button)
    {
        if (button != null && !_isClicked)
            button.Click();
    }

    public void SetBackdropVisible(bool visible) => _backdrop.Color = visible ? _backdropColor : Color.Clear;
}
