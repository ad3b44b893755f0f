using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Asks the player to accept a ranked match that was found.</summary>
public sealed class RankedConfirmationDialog : PopupTabController<RankedConfirmationDialog>;
