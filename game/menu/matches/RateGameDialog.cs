using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Asks the player what they think of the game.</summary>
public sealed class RateGameDialog : PopupTabController<RateGameDialog>;
