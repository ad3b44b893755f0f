namespace Korvanth.Vashmere.Settings;

/// <summary>Shows the keys that move the player in the label of the same object.</summary>
public sealed class WalkKeys : Component
{
    protected override void OnCreated() =>
        this.GetRequireComponent<Label>().Text = string.Join(' ', new[] { Key.W, Key.A, Key.S, Key.D }.Select(Input.NameOf));
}
