namespace Korvanth.Zenk.Marketplace;

public sealed class ZenkMarketplaceSettings
{
    public bool Enabled { get; set; }

    /// <summary>A share of the price, not a percentage.</summary>
    public float CommissionPercent { get; set; }
    public int CurrencyId { get; set; }
    public float MinCommission { get; set; }
    public long BannedUntil { get; set; }
}
