namespace Korvanth.Vashmere.UI;

/// <summary>Shows an error and a "try again" button in place of content that could not be loaded.</summary>
public sealed class TryAgainErrorView : View
{
    [Field]
    private Label _errorText = null!;

    [Field]
    private Button _button = null!;

    public Action? TryAgain { get; set; }

    public string ErrorText => _errorText.Text;

    protected override void OnCreated() => _button.Clicked += () => TryAgain?.Invoke();

    public void Show(string errorText)
    {
        _errorText.Text = errorText;
        Show();
    }
}
