namespace Korvanth.Vashmere.Settings;

/// <summary>Shows the name of a key in the label of the same object, for example <c>&lt;KeyName For="Reload"/&gt;</c>.</summary>
public sealed class KeyName : Component
{
    [Field]
    private GameKey For;

    protected override void OnCreated() => this.GetRequireComponent<Label>().Text = Keys.NameOf(For);
}
