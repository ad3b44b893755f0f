namespace Korvanth.Vashmere.Practice;

/// <summary>What a bot should do at a place.</summary>
internal enum PracticeDeed
{
    Watch,
    Plant,
    Defuse,
}

/// <summary>Where a bot should go and what it should do there.</summary>
/// <param name="Via">A place to pass on the way. Null for the shortest route.</param>
/// <param name="IsQuiet">Whether to walk the last steps silently.</param>
/// <param name="IsHasty">Whether to go on between two bursts, and not to wait behind corners.</param>
/// <param name="IsUrgent">Whether to keep running or defusing even under fire.</param>
/// <param name="Screen">A place that smoke should hide from the enemies, or null.</param>
internal readonly record struct PracticeAim(
    Vector3 Place,
    PracticeDeed Deed = PracticeDeed.Watch,
    Vector3? Via = null,
    bool IsQuiet = false,
    bool IsHasty = false,
    bool IsUrgent = false,
    Vector3? Screen = null
);
