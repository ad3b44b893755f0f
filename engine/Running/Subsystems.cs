namespace Korvanth.Engine;

/// <summary>Adds all subsystems of the engine to a new client.</summary>
internal static class Subsystems
{
    public static void Begin(App app)
    {
        Drawing.DrawnWorld.Begin(app);
        app.On(Stage.Scenes, SceneLoader.Current.Run);
        app.On(Stage.Animators, Animator.PoseAll);
        Simulation.Begin(app);
        LocalStore.Begin(app);
        InputState.Begin(app);
        CanvasWorld.Begin(app);
        Sounds.AudioWorld.Begin(app);
    }

    public static void End(App app)
    {
        Simulation.Current.End();
        Sounds.AudioWorld.End();
        Guard.Try(LocalStore.Flush);
        Device.End();
        if (app.Options.Headless)
            return;
        StickyKeys.Allow(true);
        // The process may go on: it can run the servers for other windows.
        Drawing.AppWindow.Hide();
    }
}
