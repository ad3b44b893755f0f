using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The choice of a region, with its ping.</summary>
public sealed class RegionSelectController : PopupTabController<RegionSelectController>;
