using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>A piece of what a match shows over the picture.</summary>
public interface IHudComponent
{
    /// <summary>Once, when the piece joins the others.</summary>
    void Initialize();

    /// <summary>Another player is shown, or none.</summary>
    void SetPlayer(PlayerController? player);

    /// <summary>Once a frame while there is one.</summary>
    void UpdateView(PlayerController player);
}
