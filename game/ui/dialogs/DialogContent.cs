namespace Korvanth.Vashmere.UI;

/// <summary>Something placed inside a dialog that knows in which.</summary>
public class DialogContent : View
{
    protected Dialog? Dialog { get; private set; }

    public void SetDialog(Dialog dialog) => Dialog = dialog;
}
