namespace Korvanth.Vashmere.Main.Account;

/// <summary>One way to prove who the player is. All of them lie on the object of the <see cref="AccountManager"/>.</summary>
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

    /// <summary>Delivers the result in the next frame, never inside the call that asked for it.</summary>
    protected void Callback(CredentialResult result) => StartRoutine(Deliver(result));

    private IEnumerator Deliver(CredentialResult result)
    {
        yield return null;
        var callback = _callback;
        _callback = null;
        callback?.Invoke(result);
    }
}
