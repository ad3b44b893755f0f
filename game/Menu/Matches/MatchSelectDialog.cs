/*
 * Holds the typed number in its text field and reports the OK button through Confirmed, without
 * checking the text.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Asks the player for the number of a match.</summary>
public sealed class MatchSelectDialog : PopupController
{
    [Field]
    private TextField _inputField = null!;

    [Field]
    private Button _okButton = null!;

    public Action? Confirmed { get; set; }

    public string Text
    {
        get => _inputField.Text;
        set => _inputField.Text = value;
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _okButton.Clicked += () =>
        {
            // The handler runs before Close, so it reads Text while the dialog is open.
            Confirmed?.Invoke();
            Close();
        };
    }
}
