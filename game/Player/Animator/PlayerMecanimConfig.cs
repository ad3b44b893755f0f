using Korvanth.Engine.Animation;

namespace Korvanth.Vashmere.Player;

/// <summary>How players are animated, and what is synchronized with other clients.</summary>
public sealed class PlayerMecanimConfig : DataAsset, IAfterLoad
{
    /// <summary>The transitions that other clients show, by their names in the graph.</summary>
    public List<MecanimTransitionInfo> transitionList = [];
    public float maxTransitionNormalizedTimeDeviation;
    public float maxStateNormalizedTimeDeviation;

    /// <summary>Parameters that are not sent, because every client computes them.</summary>
    public List<string> nonSyncParatetres = [];

    /// <summary>Pairs of states: the owner's, and the one that other clients show instead.</summary>
    public List<StatePair> StateRemaper = [];
    public List<BufferedFloatParameters> BufferedFloatParams = [];

    /// <summary>States that are not sent, because every client enters them by itself.</summary>
    public List<StateHashToStringPair> ExcludedStates = [];

    // These clips are added to the current pose when the player is hit from that side.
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
