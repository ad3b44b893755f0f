namespace Korvanth.Vashmere.Match.WinterHat;

public sealed class SantaClausSoundEvents
{
    /// <summary>The sound when the hat appears.</summary>
    [Field]
    private string _onSantaSpawnedEvent = "";

    /// <summary>The sound when the player who wears it is killed.</summary>
    [Field]
    private string _onSantaKillEvent = "";

    /// <summary>The probability of that sound, from 0 to 1.</summary>
    [Field]
    private float _santaKillEventProbability = 1;

    public string OnSantaSpawnedEvent => _onSantaSpawnedEvent;
    public string OnSantaKillEvent => _onSantaKillEvent;
    public float SantaKillEventProbability => _santaKillEventProbability;
}
