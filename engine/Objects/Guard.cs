namespace Korvanth.Engine;

/// <summary>Keeps one object's failure from stopping the others: it is logged with its object, and the frame goes on.</summary>
internal static class Guard
{
    public static bool Try<T>(T about, Action<T> work)
        where T : class
    {
        try
        {
            work(about);
            return true;
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, about);
            return false;
        }
    }

    public static bool Try(Action work, object? about = null)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, about);
            return false;
        }
    }
}
