namespace Korvanth.Vashmere.UI;

/// <summary>What the player looks for. Its button begins the search, and then takes the words away again.</summary>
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

    /// <summary>The query is settled: an edit has ended, the button was pressed, or code has set it.</summary>
    [Runtime]
    public Action? ChangedHandler;

    /// <summary>Every sign.</summary>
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
