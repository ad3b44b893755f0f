namespace Korvanth.Zenk.Api;

/// <summary>What players can subscribe to. The first two are followed by a number.</summary>
public static class Topics
{
    public const string GlobalChat = "global_chat_";
    public const string Trade = "marketplace_trade_";
    public const string Trades = "marketplace_trades";
}
