namespace Korvanth.Vashmere.UI;

/// <summary>Asks and tells over any screen. Each request is a dialog of its own; the newest lies on top.</summary>
public sealed class Dialogs : Component
{
    private static readonly PerApp<Dialogs?> _instance = new();

    [Field]
    private Dialog _template = null!;

    public static readonly DialogButton Ok = new TermButton("Common/Ok");
    public static readonly DialogButton Cancel = new TermButton("Common/Cancel");

    /// <summary>Its caption follows the language.</summary>
    private sealed class TermButton(string term) : DialogButton(term)
    {
        public override string Name => Texts.Get(base.Name);
    }

    public static Dialogs Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = Clone(ResourceLoader.Load<SceneObject>("UI/Dialogs")).GetRequireComponent<Dialogs>();
            return _instance.Value!;
        }
    }

    protected override void OnCreated() => _template.SceneObject.SetActive(false);

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    /// <summary>Made, but not yet shown.</summary>
    public static Dialog Show(string title, string message, params DialogButton[] buttons)
    {
        var dialogs = Instance;
        var dialog = Clone(dialogs._template, dialogs.Transform);
        // Once on and off, so that it sets itself up while it stays hidden.
        dialog.SceneObject.SetActive(true);
        dialog.SceneObject.SetActive(false);
        dialog.SetTitle(title);
        dialog.SetMessage(message);
        dialog.AddButtons(buttons);
        return dialog;
    }

    /// <summary>Shown at once, with a spinner; whoever asked for it hides it.</summary>
    public static Dialog ShowProgress(string title, string message)
    {
        var dialog = Show(title, message);
        dialog.Show();
        return dialog;
    }

    public static Dialog Confirm(string title, string message) => Show(title, message, Ok, Cancel);

    public static void Confirm(string title, string message, Action okHandler, Action cancelHandler) =>
        Confirm(title, message).ShowWithCallback(result => (result == Ok ? okHandler : cancelHandler)());

    public static Dialog Message(string title, string message, Action? okAction = null) =>
        Message(title, message, Texts.Get("Common/Ok"), okAction);

    public static Dialog Message(string title, string message, string caption, Action? okAction)
    {
        ArgumentNullException.ThrowIfNull(title);
        ArgumentNullException.ThrowIfNull(message);
        var dialog = Show(title, message, new DialogButton(caption));
        dialog.ShowWithCallback(_ => okAction?.Invoke());
        return dialog;
    }
}
