namespace Korvanth.Zenk.Api;

/// <summary>The limits of requests on the market. The game's fields stop there, and the backend refuses more.</summary>
public static class MarketLimits
{
    /// <summary>Every price is lower than this.</summary>
    public const int Price = 1_000_000;
}
