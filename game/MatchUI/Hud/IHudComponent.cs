using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>A component of the match's display.</summary>
public interface IHudComponent
{
    /// <summary>Called once, when the component is added.</summary>
    void Initialize();

    /// <summary>Called when the camera shows another player or none.</summary>
    void SetPlayer(PlayerController? player);

    /// <summary>Called every frame while there is a player.</summary>
    void UpdateView(PlayerController player);
}
