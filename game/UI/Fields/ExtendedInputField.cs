namespace Korvanth.Vashmere.UI;

/// <summary>A text field with events for selection and for the Enter key. It loses the focus when an edit ends.</summary>
public class ExtendedInputField : TextField
{
    /// <summary>Includes the field in the order of the Tab key.</summary>
    [Field]
    private bool _registerToTabSwitcher;

    /// <summary>Raised when an edit ends with the Enter key.</summary>
    public event Action? OnSubmitEvent;
    public event Action? InputSelected;
    public event Action? InputDeselected;

    protected override void OnCreated()
    {
        base.OnCreated();
        EditEnded += TrySubmit;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        if (_registerToTabSwitcher)
            InputFieldsTabSwitcher.Instance!.RegisterInputField(this);
    }

    protected override void OnDestroyed()
    {
        if (_registerToTabSwitcher)
            InputFieldsTabSwitcher.InstanceOrNull.IfAlive()?.UnregisterInputField(this);
        base.OnDestroyed();
    }

    public override void OnSelect()
    {
        base.OnSelect();
        InputSelected?.Invoke();
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        InputDeselected?.Invoke();
    }

    public void Deselect()
    {
        if (!Focus.IsChanging)
            Focus.Select(null);
        EndEdit();
    }

    private void TrySubmit(EditEnd how)
    {
        if (how == EditEnd.Enter)
            OnSubmitEvent?.Invoke();
        Deselect();
    }
}
