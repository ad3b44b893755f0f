using Korvanth.Engine.Animation;

namespace Korvanth.Vashmere.Player;

/// <summary>The animations of players, and which parts of an animator's state other clients receive.</summary>
public sealed class PlayerMecanimConfig : DataAsset, IAfterLoad
{
    /// <summary>State changes that other clients show as fades, by the names of the graph's transitions.</summary>
    public List<MecanimTransitionInfo> transitionList = [];
    public float maxTransitionNormalizedTimeDeviation;
    public float maxStateNormalizedTimeDeviation;

    /// <summary>Parameters that every client computes itself.</summary>
    public List<string> nonSyncParatetres = [];

    /// <summary>States that look different to other players.</summary>
    public List<StatePair> StateRemaper = [];
    public List<BufferedFloatParameters> BufferedFloatParams = [];

    /// <summary>States that every client enters by itself.</summary>
    public List<StateHashToStringPair> ExcludedStates = [];

    // Added to the pose after a hit from the front.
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
