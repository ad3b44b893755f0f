namespace Korvanth.Vashmere.UI;

/// <summary>A view inside of a dialog, below its message.</summary>
public class DialogContent : View
{
    protected Dialog? Dialog { get; private set; }

    public virtual void SetDialog(Dialog dialog) => Dialog = dialog;
}
