namespace Korvanth.RpcSupport;

/// <summary>What is known of one remote method: its names at the server and how its values travel.</summary>
/// <param name="ReturnFromBytes">Null for a method without result.</param>
public sealed record RpcParameters(
    string ServiceName,
    string MethodName,
    ToByteMethod[] ParamToBytes,
    FromByteMethod? ReturnFromBytes,
    bool Encryption
);
