namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Marks the invisible walls that separate the teams before the fight.</summary>
public sealed class EscalationColliders : Component;
