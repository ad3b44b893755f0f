namespace Korvanth.Vashmere.Main.Account;

/// <summary>One kind of sign-in. All providers are components of the <see cref="AccountManager"/>'s object.</summary>
public abstract class CredentialProvider : Component
{
    private Action<CredentialResult>? _callback;

    public abstract CredentialId GetId();

    public abstract bool IsSupported();

    public virtual void SignIn(Action<CredentialResult> callback)
    {
        if (_callback != null)
            throw new InvalidOperationException("Already in progress");
        _callback = callback;
    }

    public abstract void SignOut();

    /// <summary>Delivers the result in the next frame, so that the callback never runs inside of <see cref="SignIn"/>.</summary>
    protected void Callback(CredentialResult result) => StartRoutine(Deliver(result));

    private IEnumerator Deliver(CredentialResult result)
    {
        yield return null;
        var callback = _callback;
        _callback = null;
        callback?.Invoke(result);
    }
}
