namespace Korvanth.Engine;

/// <summary>Catches and logs the exception of one object, so that the others are still updated.</summary>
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
