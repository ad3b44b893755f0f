namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Marks the invisible walls that separate the teams during the preparation.</summary>
public sealed class EscalationColliders : Component;
