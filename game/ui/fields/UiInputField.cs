namespace Korvanth.Vashmere.UI;

/// <summary>The fields of the colour picker.</summary>
public class UiInputField : ExtendedInputField
{
    public void Clear() => Text = "";
}
