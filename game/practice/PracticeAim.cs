namespace Korvanth.Vashmere.Practice;

/// <summary>What a bot does at its goal.</summary>
internal enum PracticeDeed
{
    Watch,
    Plant,
    Defuse,
}

/// <summary>Where the match needs a bot, and why.</summary>
/// <param name="Via">An entrance to pass on the way. Null for the shortest path.</param>
/// <param name="IsQuiet">The last steps must be silent.</param>
/// <param name="IsUrgent">The player does not stop to fight back.</param>
internal readonly record struct PracticeAim(
    Vector3 Place,
    PracticeDeed Deed = PracticeDeed.Watch,
    Vector3? Via = null,
    bool IsQuiet = false,
    bool IsUrgent = false
);
