namespace Korvanth.Vashmere.UI;

/// <summary>An answer that a dialog offers. Compare it with <see cref="Dialog.Result"/> to see what the player has chosen.</summary>
public class DialogButton(string name)
{
    private readonly string _name = name ?? throw new ArgumentNullException(nameof(name));

    public virtual string Name => _name;
}
