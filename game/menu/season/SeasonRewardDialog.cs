using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Shows what the player has earned in the last season.</summary>
public sealed class SeasonRewardDialog : PopupTabController<SeasonRewardDialog>;
