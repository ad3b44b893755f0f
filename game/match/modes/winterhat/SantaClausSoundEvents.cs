namespace Korvanth.Vashmere.Match.WinterHat;

public sealed class SantaClausSoundEvents
{
    /// <summary>Played when the hat appears.</summary>
    [Field]
    private string _onSantaSpawnedEvent = "";

    /// <summary>Played when somebody falls who wears it.</summary>
    [Field]
    private string _onSantaKillEvent = "";

    /// <summary>How often the latter is heard, 0 to 1.</summary>
    [Field]
    private float _santaKillEventProbability = 1;

    public string OnSantaSpawnedEvent => _onSantaSpawnedEvent;
    public string OnSantaKillEvent => _onSantaKillEvent;
    public float SantaKillEventProbability => _santaKillEventProbability;
}
