namespace Korvanth.Vashmere.UI;

/// <summary>Shows questions and messages over any screen. The newest dialog is on top.</summary>
public sealed class Dialogs : Component
{
    private static readonly PerApp<Dialogs?> _instance = new();

    private static readonly PerApp<List<View>> _open = new(() => []);

    /// <summary>
    /// Raised with true when the first dialog opens, and with false when the last one closes. A match releases the mouse meanwhile.
    /// </summary>
    public static event Action<bool>? OpenChanged
    {
        add => _openChanged.Value += value;
        remove => _openChanged.Value -= value;
    }

    private static readonly PerApp<Action<bool>?> _openChanged = new();

    [Field]
    private Dialog _template = null!;

    public static readonly DialogButton Ok = new TermButton("Common/Ok");
    public static readonly DialogButton Cancel = new TermButton("Common/Cancel");

    /// <summary>A button whose text is translated when it is shown.</summary>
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

    /// <summary>While a dialog is open, other screens must ignore the keyboard.</summary>
    public static bool AreOpen => _open.Value.Count > 0;

    public static bool IsTop(View dialog) => _open.Value is [.., var top] && top == dialog;

    /// <summary>Reports that a view covers all screens, or no longer does. Dialogs call this themselves.</summary>
    public static void SetOpen(View dialog, bool isOpen)
    {
        var wereOpen = AreOpen;
        _open.Value.Remove(dialog);
        if (isOpen)
        {
            _open.Value.Add(dialog);
            // A text field behind the dialog must not take its keys.
            Focus.Select(null);
        }
        if (wereOpen != AreOpen)
            _openChanged.Value?.Invoke(AreOpen);
    }

    protected override void OnCreated() => _template.SceneObject.SetActive(false);

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    /// <summary>Creates a dialog. Call <see cref="Dialog.Show"/> or <see cref="Dialog.WaitForResult"/> to show it.</summary>
    public static Dialog Show(string title, string message, params DialogButton[] buttons)
    {
        var dialogs = Instance;
        var dialog = Clone(dialogs._template, dialogs.Transform);
        // Activating it once runs its OnCreated.
        dialog.SceneObject.SetActive(true);
        dialog.SceneObject.SetActive(false);
        dialog.SetTitle(title);
        dialog.SetMessage(message);
        dialog.AddButtons(buttons);
        return dialog;
    }

    /// <summary>Shows a dialog with a spinner. The caller has to hide it.</summary>
    public static Dialog ShowProgress(string title, string message)
    {
        var dialog = Show(title, message);
        dialog.Show();
        return dialog;
    }

    public static Dialog Confirm(string title, string message) => Show(title, message, Ok, Cancel);

    public static void Confirm(string title, string message, Action okHandler, Action? cancelHandler = null) =>
        Confirm(title, message).ShowWithCallback(result => (result == Ok ? okHandler : cancelHandler)?.Invoke());

    /// <summary>Asks the player to confirm something. Returns true if they press OK.</summary>
    public static async Task<bool> Ask(string title, string message)
    {
        var question = Confirm(title, message);
        await question.WaitForResult().AsTask();
        return question.Result == Ok;
    }

    public static Dialog Message(string title, string message, Action? okAction = null) =>
        Message(title, message, Texts.Get("Common/Ok"), okAction);

    public static Dialog Message(string title, string message, string caption, Action? okAction)
    {
        ArgumentNullException.ThrowIfNull(title);
        ArgumentNullException.ThrowIfNull(message);
        // The same message again would only have to be closed twice.
        if (okAction == null && _open.Value is [.., Dialog { Result: null } top] && (top.Title, top.Message) == (title, message))
            return top;
        var dialog = Show(title, message, new DialogButton(caption));
        dialog.ShowWithCallback(_ => okAction?.Invoke());
        return dialog;
    }
}
