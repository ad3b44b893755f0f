using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Items for ranked players.</summary>
public sealed class CompetitiveController : RootPopupTabController<CompetitiveController>;
