namespace Korvanth.Engine;

/// <summary>Work on another thread.</summary>
internal static class Background
{
    /// <summary>A client with a seed does the work at once, because its frames must not depend on the speed of other threads.</summary>
    public static Task Run(Action work)
    {
        if (App.Current.Options.Seed == null)
            return Task.Run(work);
        var task = new Task(work);
        task.RunSynchronously(TaskScheduler.Default);
        return task;
    }
}
