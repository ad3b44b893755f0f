using Korvanth.RpcSupport;

namespace Korvanth.Vashmere.UI;

/// <summary>Runs tasks with a progress dialog over the screen.</summary>
public static class AsyncDialogs
{
    private static readonly Log _log = Log.GetLogger(nameof(AsyncDialogs));
    private static readonly PerApp<bool> _isLostConnectionTold = new();

    /// <summary>True while a screen reports the lost connection itself. Requests that fail because of it then show no message of their own.</summary>
    public static bool IsLostConnectionTold
    {
        set => _isLostConnectionTold.Value = value;
    }

    /// <summary>Waits for the task. If it fails, the player sees the error. The returned task itself never fails.</summary>
    public static Task AsyncComplete(Task work) => AsyncComplete(WithResult(work));

    /// <inheritdoc cref="AsyncComplete(Task)"/>
    public static Task AsyncComplete(IEnumerator routine) => AsyncComplete(routine.AsTask());

    /// <inheritdoc cref="AsyncComplete(Task)"/>
    /// <returns>The result, or the default value after a failure.</returns>
    public static async Task<T?> AsyncComplete<T>(Task<T> work)
    {
        try
        {
            return await AwaitWithProgress(work, Report);
        }
        catch (Exception)
        {
            return default;
        }
    }

    /// <summary>Waits for the task. The caller handles a failure.</summary>
    public static Task AwaitWithProgress(Task work) => AwaitWithProgress(WithResult(work));

    /// <inheritdoc cref="AwaitWithProgress(Task)"/>
    public static Task<T> AwaitWithProgress<T>(Task<T> work) => AwaitWithProgress(work, _ => { });

    /// <summary>Shows the view until the task ends. The caller handles a failure.</summary>
    public static async Task AwaitWithView(View view, Task work)
    {
        view.Show();
        try
        {
            await work;
        }
        finally
        {
            view.IfAlive()?.Hide();
        }
    }

    public static IEnumerator NextFrame()
    {
        yield return null;
    }

    /// <summary>Doesn't wait for the task. A failure is logged, but the player isn't told.</summary>
    public static async void Forget(Task work)
    {
        try
        {
            await work;
        }
        catch (Exception failure)
        {
            _log.Warning(failure.Message);
        }
    }

    /// <summary>Starts a routine without waiting for it. A failure is logged.</summary>
    public static async void RunRoutine(IEnumerator routine) => await routine.AsTask();

    private static async Task<T> AwaitWithProgress<T>(Task<T> work, Action<Exception> report)
    {
        var progress = Dialogs.Show(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait"));
        progress.SetBackdropVisible(false);
        progress.Show();
        try
        {
            return await work;
        }
        catch (Exception failure)
        {
            // Report first, so that the player can't click anything between the two dialogs.
            report(failure);
            throw;
        }
        finally
        {
            progress.IfAlive()?.Hide();
        }
    }

    /// <summary>Logs a failure and shows it to the player.</summary>
    public static void Report(Exception failure) => Report(failure, "Common/Error");

    /// <inheritdoc cref="Report(Exception)"/>
    public static void Report(Exception failure, string titleTerm)
    {
        if (IsTold(failure))
            return;
        _log.Error(failure);
        Dialogs.Message(Texts.Get(titleTerm), RpcErrorText.GetMessage(failure));
    }

    /// <summary>Returns true for a lost connection that the menu reports itself.</summary>
    public static bool IsTold(Exception failure) => failure is ConnectionFailedException && _isLostConnectionTold.Value;

    private static async Task<bool> WithResult(Task work)
    {
        await work;
        return true;
    }
}
