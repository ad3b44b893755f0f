namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>While this is visible, the player stands alone on the stage of the party.</summary>
public sealed class AloneOnStage : Component
{
    protected override void OnEnabled() => SetOpen(true);

    protected override void OnDisabled() => SetOpen(false);

    private static void SetOpen(bool isOpen)
    {
        var stage = Scenes.FindFirst<PartyStage>(inactive: true);
        if (stage != null)
            stage.IsOpen = isOpen;
    }
}
