using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Offers something for a short time.</summary>
public sealed class SpecialOfferDialog : PopupTabController<SpecialOfferDialog>;
