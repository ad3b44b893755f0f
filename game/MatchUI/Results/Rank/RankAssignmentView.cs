using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Stands where the new rank would be when the server could not work it out.</summary>
public sealed class RankAssignmentView : View
{
    [Field]
    private Label _errorText = null!;

    public void ShowError(string text)
    {
        Show();
        _errorText.Text = text;
    }
}
