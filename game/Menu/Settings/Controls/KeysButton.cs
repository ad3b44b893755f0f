using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>Shows the keys again, which new players see before their first match.</summary>
public sealed class KeysButton : Component
{
    protected override void OnCreated() =>
        this.GetRequireComponent<Button>().Clicked += () => Clone(ResourceLoader.Load<TutorialView>("Match/Tutorial"));
}
