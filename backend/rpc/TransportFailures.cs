namespace Korvanth.RpcSupport;

/// <summary>There is no connection, or it was lost while a call waited.</summary>
public class ConnectionFailedException : Exception
{
    public ConnectionFailedException() { }

    public ConnectionFailedException(string message)
        : base(message) { }

    public ConnectionFailedException(string message, Exception cause)
        : base(message, cause) { }
}

/// <summary>Somebody has disconnected while the connection was being made. No other way to the server is tried then.</summary>
public sealed class ConnectionAbortedException : ConnectionFailedException;

public class RequestTimeoutException(string message) : Exception(message);

public class EncryptionException : Exception
{
    public EncryptionException() { }

    public EncryptionException(string message)
        : base(message) { }

    public EncryptionException(string message, Exception cause)
        : base(message, cause) { }
}
