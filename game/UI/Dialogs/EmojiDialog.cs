/*
 * Shows one reusable dialog, cloned from a resource on first access to Instance.
 * ShowServerOverloaded stores the caller's callback and fills in the texts, and the OK button
 * leads to Close, which runs the callback and hides the view. Hiding only deactivates the object,
 * so the same instance serves the next call.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>Tells the player, with a picture, that the servers are overloaded.</summary>
public sealed class EmojiDialog : View
{
    private static readonly PerApp<EmojiDialog?> _instance = new();

    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _text = null!;

    [Field]
    private SceneObject _error600Image = null!;

    [Field]
    private Button _okButton = null!;

    private Action? _closeAction;

    public static EmojiDialog Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = Clone(ResourceLoader.Load<SceneObject>("UI/EmojiDialog")).GetRequireComponent<EmojiDialog>();
            return _instance.Value!;
        }
    }

    protected override void OnCreated() => _okButton.Clicked += Close;

    protected override void OnDestroyed()
    {
        // Destroying another copy must not clear the reference to the shared one.
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    /// <param name="closeAction">Runs when the player closes the dialog.</param>
    public void ShowServerOverloaded(Action? closeAction)
    {
        _closeAction = closeAction;
        _error600Image.SetActive(true);
        _titleText.Text = Texts.Get("Common/Oops");
        _text.Text = Texts.Get("RpcException/ServerOverloadedRpcException");
        Show();
    }

    public void Close()
    {
        // The field is cleared before the call, so the callback runs once per showing, even if it
        // calls Close itself.
        var action = _closeAction;
        _closeAction = null;
        action?.Invoke();
        Hide();
    }
}
