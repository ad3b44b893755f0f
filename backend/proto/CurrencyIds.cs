/*
 * Names the currencies by the numbers that calls take as currencyId.
 */
namespace Korvanth.Zenk.Api;

public static class CurrencyIds
{
    public const int Coins = 101;
    public const int Gold = 102;
}
