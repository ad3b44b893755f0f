using System.Reflection;
using Google.Protobuf.Collections;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.Zenk.Server.Wire;

/// <summary>A call that the backend supports: its method, and how its values are read and written.</summary>
internal sealed class RemoteCall(object service, MethodInfo declared, RpcAttribute mark, Peer peer, Type? listener)
{
    private static readonly NullabilityInfoContext _nullability = new();

    private readonly MethodInvoker _method = MethodInvoker.Create(declared);
    private readonly Argument[] _arguments = Array.ConvertAll(declared.GetParameters(), parameter => new Argument(parameter));
    private readonly ToByteMethod? _result = ProtoReflectionUtils.GetReturnToBytesMethod(declared);

    /// <summary>The kind of client that may use the call.</summary>
    public Peer Peer => peer;
    public bool IsEnciphered => mark.Encryption;

    /// <summary>The listener whose events the client can handle after this call.</summary>
    public Type? Listener => listener;

    /// <summary>Throws an exception if the values do not match the method.</summary>
    public object?[] Read(RepeatedField<BinaryValue> values)
    {
        var arguments = new object?[_arguments.Length];
        var next = 0;
        for (var i = 0; i < arguments.Length; i++)
            arguments[i] = _arguments[i].IsToken ? CancellationToken.None : _arguments[i].Read(next < values.Count ? values[next++] : null);
        return next == values.Count ? arguments : throw new ArgumentException("Too many arguments");
    }

    public BinaryValue? Invoke(object?[] arguments)
    {
        var result = _method.Invoke(service, arguments.AsSpan());
        return _result?.ToBytes(result);
    }

    private sealed class Argument
    {
        private readonly FromByteMethod? _decoder;
        private readonly bool _mayBeNull;

        public Argument(ParameterInfo parameter)
        {
            IsToken = parameter.ParameterType == typeof(CancellationToken);
            if (IsToken)
                return;
            _decoder = ProtoReflectionUtils.GetFromBytesMethod(parameter.ParameterType);
            lock (_nullability)
                _mayBeNull = _nullability.Create(parameter).WriteState == NullabilityState.Nullable;
        }

        public bool IsToken { get; }

        public object? Read(BinaryValue? value)
        {
            if (value == null)
                throw new ArgumentException("Too few arguments");
            return _decoder!.FromBytes(value) ?? (_mayBeNull ? null : throw new ArgumentException("A value is missing"));
        }
    }
}
