namespace Korvanth.Vashmere.Settings;

/// <summary>Makes its label show the key for something: <c>&lt;KeyName For="Reload"/&gt;</c>.</summary>
public sealed class KeyName : Component
{
    [Field]
    private GameKey For;

    protected override void OnCreated() => this.GetRequireComponent<Label>().Text = Keys.NameOf(For);
}
