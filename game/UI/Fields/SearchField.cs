namespace Korvanth.Vashmere.UI;

/// <summary>A text field for a search. Its button starts the search, and then becomes a button that clears the text.</summary>
public sealed class SearchField : View
{
    [Field]
    private TextField _field = null!;

    [Field]
    private Button _button = null!;

    [Field]
    private SceneObject _searchIcon = null!;

    [Field]
    private SceneObject _cancelIcon = null!;

    /// <summary>Runs when the search text is complete: the edit has ended, the button was pressed, or code has set the text.</summary>
    [Runtime]
    public Action? ChangedHandler;

    /// <summary>Runs after every typed character.</summary>
    [Runtime]
    public Action<string>? OnValueChanged;

    public string Text => _field.Text;

    protected override void OnCreated()
    {
        ShowCancel(false);
        _field.Text = "";
        _button.Clicked += OnButtonClick;
        _field.EditEnded += _ => OnEndEdit(_field.Text);
        _field.Changed += OnTextChanged;
    }

    public void SetText(string text)
    {
        _field.Text = text;
        OnEndEdit(_field.Text);
    }

    private void ShowCancel(bool cancel)
    {
        _searchIcon.SetActive(!cancel);
        _cancelIcon.SetActive(cancel);
    }

    private void OnTextChanged(string text)
    {
        OnValueChanged?.Invoke(text);
        SoundManager.Instance.PlayTextInput();
    }

    private void OnEndEdit(string text)
    {
        ShowCancel(text != "");
        ChangedHandler?.Invoke();
    }

    private void OnButtonClick()
    {
        if (_searchIcon.ActiveSelf)
        {
            ChangedHandler?.Invoke();
            ShowCancel(_field.Text != "");
            return;
        }
        _field.Text = "";
        ShowCancel(false);
        ChangedHandler?.Invoke();
    }
}
