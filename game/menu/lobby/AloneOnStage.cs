namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>While this is visible, the player stands alone on the stage of the party.</summary>
public sealed class AloneOnStage : Component
{
    protected override void OnEnabled() => Scenes.FindFirst<PartyStage>(inactive: true)?.ShowAlone();

    protected override void OnDisabled() => Scenes.FindFirst<PartyStage>(inactive: true)?.Show([]);
}
