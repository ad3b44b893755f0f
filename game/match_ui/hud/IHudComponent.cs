using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>A part of the display that shows the watched player.</summary>
public interface IHudComponent
{
    /// <summary>Called once, when the component is added.</summary>
    void Initialize();

    /// <summary>Called when another player is watched. Null for none.</summary>
    void SetPlayer(PlayerController? player);

    /// <summary>Called once a frame while a player is watched.</summary>
    void UpdateView(PlayerController player);
}
