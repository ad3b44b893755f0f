namespace Korvanth.Vashmere.UI;

/// <summary>Moves the focus to the next registered text field when Tab is pressed, in the order of their registration.</summary>
public sealed class InputFieldsTabSwitcher : ManlySingleton<InputFieldsTabSwitcher>
{
    private readonly List<TextField> _activeInputs = [];
    private int _currentActiveInputIndex = -1;

    public void RegisterInputField(TextField input)
    {
        if (!_activeInputs.Contains(input))
            _activeInputs.Add(input);
    }

    public void UnregisterInputField(TextField input)
    {
        _activeInputs.Remove(input);
        _currentActiveInputIndex = -1;
    }

    /// <summary>Whether the field is registered, so that this class handles its Tab key.</summary>
    public bool Knows(TextField field) => _activeInputs.Contains(field);

    protected override void OnFrame()
    {
        if (Input.EditKeyDown(Key.Tab))
            TrySelectNextInput();
    }

    private static void Edit(TextField before, TextField next)
    {
        before.EndEdit();
        Focus.Select(next.SceneObject);
        next.BeginEdit();
    }

    public void TrySelectNextInput()
    {
        CheckIfAnyInputIsSelected();
        SelectNextInput();
    }

    /// <summary>
    /// Finds the index of the selected field. If nothing is selected, the last index is kept and Tab continues from there.
    /// </summary>
    public void CheckIfAnyInputIsSelected()
    {
        var selected = Focus.Selected;
        if (selected != null)
            _currentActiveInputIndex = _activeInputs.FindIndex(input => input.SceneObject == selected);
    }

    public void SelectNextInput()
    {
        if (_currentActiveInputIndex < 0)
            return;
        var before = _activeInputs[_currentActiveInputIndex];
        IterateSelectableIndex();
        Edit(before, _activeInputs[_currentActiveInputIndex]);
    }

    public void IterateSelectableIndex() => _currentActiveInputIndex = (_currentActiveInputIndex + 1) % _activeInputs.Count;
}
