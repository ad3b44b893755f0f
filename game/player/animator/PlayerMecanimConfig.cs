using Korvanth.Engine.Animation;

namespace Korvanth.Vashmere.Player;

/// <summary>How players are animated, and which parts of an animator's work others take over from its owner.</summary>
public sealed class PlayerMecanimConfig : DataAsset, IAfterLoad
{
    /// <summary>Changes of state that others show as fades, by the names that the graph gives to its ways.</summary>
    public List<MecanimTransitionInfo> transitionList = [];
    public float maxTransitionNormalizedTimeDeviation;
    public float maxStateNormalizedTimeDeviation;

    /// <summary>Parameters that every client finds out for itself.</summary>
    public List<string> nonSyncParatetres = [];

    /// <summary>States that others see differently than their owner does.</summary>
    public List<StatePair> StateRemaper = [];
    public List<BufferedFloatParameters> BufferedFloatParams = [];

    /// <summary>States that come about on every client by themselves.</summary>
    public List<StateHashToStringPair> ExcludedStates = [];

    // Added to the current pose when a hit comes from there.
    public Clip FlinchAhead = null!;
    public Clip FlinchSide = null!;
    public AnimatorGraph AnimatorController = null!;
    public Skeleton CharacterAvatar = null!;
    public Skeleton ArmsAvatar = null!;

    public void AfterLoad()
    {
        foreach (var pair in StateRemaper)
        {
            pair.SourceStateHash = Animator.Hash(pair.SourceStateName);
            pair.TargetStateHash = Animator.Hash(pair.TargetStateName);
        }
        foreach (var parameter in BufferedFloatParams)
            parameter.Hash = Animator.Hash(parameter.Name);
    }

    public sealed class StatePair
    {
        public string WeaponName = "";
        public bool Transitional;
        public string SourceStateName = "";
        public string TargetStateName = "";

        [Runtime]
        public int SourceStateHash;

        [Runtime]
        public int TargetStateHash;
    }

    public sealed class BufferedFloatParameters
    {
        public int LayerId;
        public string Name = "";

        [Runtime]
        public int Hash;
    }

    public sealed class StateHashToStringPair
    {
        public string Name = "";

        [Runtime]
        public int NameHash;
    }
}
