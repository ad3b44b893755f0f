namespace Korvanth.RpcSupport;

/// <summary>The names of a remote method, and the types of its values.</summary>
/// <param name="ReturnFromBytes">Null for a method without a result.</param>
public sealed record RpcParameters(
    string ServiceName,
    string MethodName,
    ToByteMethod[] ParamToBytes,
    FromByteMethod? ReturnFromBytes,
    bool Encryption
);
