namespace Korvanth.Engine;

/// <summary>Where each part of the engine joins a new client: one line a part.</summary>
internal static class Subsystems
{
    public static void Begin(App app) { }

    public static void End(App app) { }
}
