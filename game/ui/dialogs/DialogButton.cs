namespace Korvanth.Vashmere.UI;

/// <summary>An answer that a dialog offers. Answers are compared by identity.</summary>
public class DialogButton(string name)
{
    private readonly string _name = name ?? throw new ArgumentNullException(nameof(name));

    public virtual string Name => _name;
}
