using Korvanth.RpcSupport;

namespace Korvanth.Vashmere.UI;

/// <summary>The texts for errors that the backend returns.</summary>
public static class RpcErrorText
{
    public static string GetMessage(Exception failure) =>
        failure switch
        {
            RpcException refusal => GetMessage(refusal),
            ConnectionFailedException => Texts.Get("Dialogs/CheckInternetConnection"),
            _ => Texts.Get("Dialogs/RequestFailed"),
        };

    /// <summary>
    /// Returns the text for this kind of error. If there is none, the text contains its code, so that support can identify it.
    /// </summary>
    public static string GetMessage(RpcException failure)
    {
        var own = Texts.Get("RpcException/" + failure.GetType().Name);
        if (own != "")
            return own;
        // At home, the game's own server runs on this disk.
        return UserFolder.IsDiskFull
            ? Texts.Get("Dialogs/DiskFull")
            : string.Format(Texts.Get("RpcException/UknownRpcException"), failure.Code, failure.Id);
    }
}
