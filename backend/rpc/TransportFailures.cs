namespace Korvanth.RpcSupport;

/// <summary>There is no connection, or it was lost while a call was waiting.</summary>
public class ConnectionFailedException : Exception
{
    public ConnectionFailedException() { }

    public ConnectionFailedException(string message)
        : base(message) { }

    public ConnectionFailedException(string message, Exception cause)
        : base(message, cause) { }
}

/// <summary>The connection was cancelled while it was being established. No other address is tried.</summary>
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
