using System.Collections;
using Korvanth.RpcSupport;

namespace Korvanth.Vashmere.UI;

/// <summary>Work that takes a while, with a spinner over the screen until it is done.</summary>
public static class AsyncDialogs
{
    private static readonly PerApp<bool> _isLostConnectionTold = new();

    /// <summary>Somebody tells the player that the connection is lost. Then it isn't said again for every request that fails with it.</summary>
    public static bool IsLostConnectionTold
    {
        set => _isLostConnectionTold.Value = value;
    }

    /// <summary>A failure is shown to the player and ends here.</summary>
    /// <returns>Whether the work is done.</returns>
    public static Task<bool> AsyncComplete(Task work) => AsyncComplete<bool>(WithResult(work));

    /// <inheritdoc cref="AsyncComplete(Task)"/>
    public static Task<bool> AsyncComplete(IEnumerator routine) => AsyncComplete(routine.AsTask());

    /// <inheritdoc cref="AsyncComplete(Task)"/>
    /// <returns>After a failure the default value.</returns>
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

    /// <summary>A failure is the caller's.</summary>
    public static Task AwaitWithProgress(Task work) => AwaitWithProgress(WithResult(work));

    /// <inheritdoc cref="AwaitWithProgress(Task)"/>
    public static Task<T> AwaitWithProgress<T>(Task<T> work) => AwaitWithProgress(work, _ => { });

    /// <summary>The view is seen as long as the work takes. A failure is the caller's.</summary>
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

    /// <summary>For what the player has not asked for: a failure is only noted.</summary>
    public static async void Forget(Task work)
    {
        try
        {
            await work;
        }
        catch (Exception failure)
        {
            EngineLog.Warning(failure.Message, nameof(AsyncDialogs));
        }
    }

    /// <summary>Nobody waits for it.</summary>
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
            // Before the spinner goes: the screen is never free in between.
            report(failure);
            throw;
        }
        finally
        {
            progress.IfAlive()?.Hide();
        }
    }

    /// <summary>Logs a failure and tells the player.</summary>
    public static void Report(Exception failure)
    {
        if (failure is ConnectionFailedException && _isLostConnectionTold.Value)
            return;
        EngineLog.Exception(failure, nameof(AsyncDialogs));
        Dialogs.Message(Texts.Get("Common/Error"), RpcErrorText.GetMessage(failure));
    }

    private static async Task<bool> WithResult(Task work)
    {
        await work;
        return true;
    }
}
