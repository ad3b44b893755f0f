using Korvanth.RpcSupport;

namespace Korvanth.Vashmere.UI;

/// <summary>What the player reads when the backend refuses something.</summary>
public static class RpcErrorText
{
    public static string GetMessage(Exception failure) =>
        failure switch
        {
            RpcException refusal => GetMessage(refusal),
            ConnectionFailedException => Texts.Get("Dialogs/CheckInternetConnection"),
            _ => Texts.Get("Dialogs/RequestFailed"),
        };

    /// <summary>Refusals without a text of their own show the numbers under which support finds them.</summary>
    public static string GetMessage(RpcException failure)
    {
        var own = Texts.Get("RpcException/" + failure.GetType().Name);
        return own != "" ? own : string.Format(Texts.Get("RpcException/UknownRpcException"), failure.Code, failure.Id);
    }
}
