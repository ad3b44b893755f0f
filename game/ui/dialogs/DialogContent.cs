namespace Korvanth.Vashmere.UI;

/// <summary>A view inside of a dialog.</summary>
public class DialogContent : View
{
    protected Dialog? Dialog { get; private set; }

    public void SetDialog(Dialog dialog) => Dialog = dialog;
}
