using System.Runtime.ExceptionServices;

namespace Korvanth.Vashmere.Photon;

/// <summary>
/// A request to the room service as a task. It receives all callbacks until one of them sets <see cref="Result"/>. It is used once.
/// </summary>
/// <typeparam name="T">The derived class.</typeparam>
public abstract class AsyncOperation<T> : RoomCallbacks
    where T : AsyncOperation<T>
{
    private const float PollSeconds = 0.1f;

    protected static readonly Log Log = Log.GetLogger(typeof(T));

    protected AsyncResult? Result;

    public static T Create()
    {
        var operation = new SceneObject(typeof(T).Name).AddComponent<T>();
        operation.SceneObject.KeepAcrossScenes();
        PhotonNetworkExtension.MessageListeners.Add(operation);
        return operation;
    }

    /// <summary>Waits for the result of the request. Throws if it was refused, whether at once or later.</summary>
    protected async Task Run(bool isAccepted, Func<Exception> refusal)
    {
        if (isAccepted)
            await WaitForResult().AsTask();
        else
            Result = new AsyncResult(refusal());
        Done();
    }

    protected IEnumerator WaitForResult()
    {
        while (Result == null)
            yield return new WaitSeconds(PollSeconds);
    }

    protected void Done()
    {
        Log.Debug("Done");
        EngineObject.Destroy(SceneObject);
        if (Result is { Exception: { } failure })
            ExceptionDispatchInfo.Throw(failure);
    }

    protected void Succeed() => Result = new AsyncResult();

    protected void Fail(DisconnectCause cause) => Result = new AsyncResult(new PhotonConnectionFailedException(cause));

    /// <param name="codeAndMsg">The arguments of the callback.</param>
    protected void FailToJoin(object[] codeAndMsg, bool withParameters) =>
        Result = new AsyncResult(
            new PhotonJoinRoomException(
                (short)codeAndMsg[0],
                (string)codeAndMsg[1],
                withParameters ? (Dictionary<byte, object>)codeAndMsg[2] : null
            )
        );

    protected static Func<Exception> Refused(string operation) => () => new PhotonStateException(operation, PhotonNetwork.peerState);

    protected override void OnDestroyed() => PhotonNetworkExtension.MessageListeners.Remove(this);
}

/// <summary>Enters a room. It sets the message queue as the caller wants it before the first message of the room arrives.</summary>
public abstract class AsyncEntering<T> : AsyncOperation<T>
    where T : AsyncEntering<T>
{
    protected bool _isMessageQueueRunning;

    public override void OnJoinedRoom()
    {
        PhotonNetwork.isMessageQueueRunning = _isMessageQueueRunning;
        Succeed();
    }

    public override void OnConnectionFail(DisconnectCause cause) => Fail(cause);
}
