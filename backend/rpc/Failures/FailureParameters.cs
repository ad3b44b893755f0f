namespace Korvanth.RpcSupport;

/// <summary>The names of the details that some failures contain.</summary>
public static class FailureParameters
{
    public const string StatId = "statId";
    public const string OwnerExpected = "ownerExpected";
    public const string OwnerActual = "ownerActual";
    public const string Until = "until";
    public const string Reason = "reason";
    public const string BanCode = "banCode";
    public const string Uid = "uid";
}
