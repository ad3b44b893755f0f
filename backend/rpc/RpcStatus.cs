namespace Korvanth.RpcSupport;

public static class RpcStatus
{
    public const int Ok = 200;
    public const int InvalidRequest = 400;
    public const int Unauthorized = 401;
    public const int RpcNotFound = 404;
    public const int EncryptionFailed = 405;
    public const int InternalError = 500;
}

/// <summary>The server could not read the arguments.</summary>
public sealed class InvalidRpcRequest() : RpcException(RpcStatus.InvalidRequest);

public sealed class UnauthorizedException() : RpcException(RpcStatus.Unauthorized);

public sealed class RpcNotFoundException() : RpcException(RpcStatus.RpcNotFound);

/// <summary>The server could not decrypt the arguments, because its keys differ.</summary>
public sealed class EncryptionFailedRpcException() : RpcException(RpcStatus.EncryptionFailed);

public sealed class InternalRpcException() : RpcException(RpcStatus.InternalError);
