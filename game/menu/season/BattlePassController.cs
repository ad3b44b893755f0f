using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>The season's rewards and missions.</summary>
public sealed class BattlePassController : RootPopupTabController<BattlePassController>;
