namespace Korvanth.Vashmere.Practice;

/// <summary>What is to be done in a place.</summary>
internal enum PracticeDeed
{
    Watch,
    Plant,
    Defuse,
}

/// <summary>Where the match needs a bot, and what for.</summary>
/// <param name="Via">An entrance to pass before; null for the shortest way.</param>
/// <param name="IsQuiet">Nobody shall hear the last steps.</param>
/// <param name="IsUrgent">The player runs on even when they are shot at.</param>
internal readonly record struct PracticeAim(
    Vector3 Place,
    PracticeDeed Deed = PracticeDeed.Watch,
    Vector3? Via = null,
    bool IsQuiet = false,
    bool IsUrgent = false
);
