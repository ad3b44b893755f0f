using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>One item, to be turned and looked at.</summary>
public sealed class InspectController : RootPopupTabController<InspectController>;
