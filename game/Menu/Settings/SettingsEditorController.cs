/*
 * Edits one value on copies, so that the caller's object keeps its content as long as Clone shares
 * no mutable state with it. Open(value) makes two clones: one is the baseline for the reset
 * button, the other is Current, which the subclass changes. Confirming, by the button or through
 * Apply, raises ValueSelected with Current and then closes the page.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The base of editors for a single setting. They change a copy, and return it when the player confirms.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class SettingsEditorController<T, TValue> : SettingsPopupController<T>
    where T : SettingsEditorController<T, TValue>
    where TValue : class
{
    public event Action<TValue>? ValueSelected;

    [Field]
    private CloseButton _closeButton = null!;

    [Field]
    private Button _resetButton = null!;

    [Field]
    private Button _selectButton = null!;

    private TValue _initial = null!;

    protected TValue Current { get; private set; } = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _closeButton.ClickAction = CloseIfAllowed;
        _resetButton.Clicked += ResetToInitial;
        _selectButton.Clicked += Select;
    }

    public void Open(TValue value)
    {
        (_initial, Current) = (Clone(value), Clone(value));
        // Both clones are in place before the page opens, so code that runs on opening can already
        // read Current.
        base.Open();
    }

    public override void Open() => throw new NotImplementedException($"{GetType().Name} needs a value to edit.");

    protected abstract TValue Clone(TValue value);

    /// <summary>Shows the current value in all controls.</summary>
    protected abstract void Refresh();

    private void ResetToInitial()
    {
        // Clones the baseline again instead of handing it out. Otherwise the next edits would
        // change the baseline too, and a second reset would do nothing.
        Current = Clone(_initial);
        Refresh();
        SetHasChanges(false);
    }

    private void Select()
    {
        ValueSelected?.Invoke(Current);
        Close();
    }

    /// <summary>
    /// Replaces the base version with its progress dialog, as nothing is stored here. Answering yes
    /// when asked about unapplied changes leads here; the callback runs after the value has been
    /// sent.
    /// </summary>
    public override void Apply(Action? callback)
    {
        Select();
        callback?.Invoke();
    }

    /// <summary>
    /// The base class demands this method, but Apply above doesn't call it.
    /// </summary>
    protected override IEnumerator ApplyInternal()
    {
        yield break;
    }

    public override void Reset() => throw new NotImplementedException("The player goes back to the value that was there when they came.");

    public override void SetHasChanges(bool value)
    {
        base.SetHasChanges(value);
        _selectButton.Interactable = _resetButton.Interactable = value;
    }
}
