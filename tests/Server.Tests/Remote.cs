/*
 * Turns interface calls into remote requests, or into recorded events, with one proxy class.
 * Service and Listener each create a proxy and set the fields for its role, and Invoke then
 * receives every call on it. A set _heard makes it a listener; otherwise the call is encoded, sent
 * and decoded through the attributes on the interface method.
 */
using System.Reflection;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>Implements the interface of any service by calls over a connection, and receives the events of any listener.</summary>
internal class Remote : DispatchProxy
{
    private ClientService _connection = null!;
    /// <summary>
    /// Must be set for methods whose attribute asks for encryption. Others work without it.
    /// </summary>
    private Encryption? _cipher;
    private Action<string, object?[]>? _heard;

    public static T Service<T>(ClientService connection, Encryption? cipher = null)
    {
        // DispatchProxy creates the object without constructor arguments, so the fields are filled
        // in afterwards.
        var proxy = Create<T, Remote>()!;
        ((Remote)(object)proxy)._connection = connection;
        ((Remote)(object)proxy)._cipher = cipher;
        return proxy;
    }

    public static T Listener<T>(Action<string, object?[]> heard)
    {
        var proxy = Create<T, Remote>()!;
        ((Remote)(object)proxy)._heard = heard;
        return proxy;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? values)
    {
        ArgumentNullException.ThrowIfNull(method);
        if (_heard != null)
        {
            _heard(method.GetCustomAttribute<Event>()!.Name, values ?? []);
            return null;
        }
        var mark = method.GetCustomAttribute<RpcAttribute>()!;
        var encoders = ProtoReflectionUtils.GetParamToBytesMethods(method);
        // The index is taken before the token is dropped, so encoders still match: in (a, token,
        // b), b uses encoder 2.
        var parameters = values!
            .Select((value, i) => (value, i))
            .Where(p => p.value is not CancellationToken)
            .Select(p => encoders[p.i].ToBytes(p.value));
        var request = new RpcRequest
        {
            Id = Guid.NewGuid().ToString(),
            ServiceName = method.DeclaringType!.GetCustomAttribute<RpcServiceAttribute>()!.Name,
            MethodName = mark.Name,
            Params = { parameters.Select(value => mark.Encryption ? _cipher!.Encrypt(value) : value) },
        };
        var answer = _connection.SendRequest(request, default);
        // A refusal becomes an exception with the backend's code, which Resident.Refusal turns
        // into a number.
        if (answer.Exception is { } refusal)
            throw new RpcException(refusal.Code) { Parameters = new Dictionary<string, string>(refusal.Params) };
        var result = mark.Encryption ? _cipher!.Decrypt(answer.Return) : answer.Return;
        return result == null ? null : ProtoReflectionUtils.GetReturnFromBytesMethod(method)?.FromBytes(result);
    }
}
