namespace Korvanth.Vashmere.UI;

/// <summary>A text field of the colour picker.</summary>
public class UiInputField : ExtendedInputField
{
    public void Clear() => Text = "";
}
