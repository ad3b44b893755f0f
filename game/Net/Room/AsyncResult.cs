/*
 * Holds how a request ended: success without an exception, or the exception that
 * AsyncOperation.Done throws.
 */
namespace Korvanth.Vashmere.Photon;

public sealed class AsyncResult
{
    public AsyncResult() => Success = true;

    public AsyncResult(Exception exception)
    {
        ArgumentNullException.ThrowIfNull(exception);
        Exception = exception;
    }

    public bool Success { get; }
    public Exception? Exception { get; }
}
