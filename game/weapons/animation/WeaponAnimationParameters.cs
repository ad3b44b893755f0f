namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon is held and moves, seen from outside and through its carrier's eyes.</summary>
public sealed class WeaponAnimationParameters : DataAsset
{
    /// <summary>Moves the weapon itself.</summary>
    public AnimatorGraph? animatorController;

    /// <summary>For hands that are not moved with the arms that they belong to.</summary>
    public AnimatorGraph? lHandAnimatorController;
    public AnimatorGraph? rHandAnimatorController;

    /// <summary>What it does while its carrier's hands do something.</summary>
    public List<WeaponAnimationClip> animationClipList = [];

    /// <summary>The first-person camera beside the spine.</summary>
    public TransformTR fpsCamOffset = new();

    /// <summary>The same for the classic field of view.</summary>
    public TransformTR FpsCamOffsetClassic = new();
    public TransformTR spineFPSDirectorTR = new();
    public TransformTR weaponDirectorOnStand = new();
    public TransformTR weaponDirectorOnCrouch = new();

    /// <summary>How much the arms shake while walking.</summary>
    public float ArmsShakeMult = 1;

    // Names by which the moves know parts that are called otherwise in the model.
    public string magazine1AnimationName = "";
    public string magazine2AnimationName = "";
    public string magazine3AnimationName = "";
    public string gunlock1AnimationName = "";
    public string gunlock2AnimationName = "";
    public string sightAnimationName = "";
    public string collimatorSightAnimationName = "";
    public string sightLenseAnimationName = "";
    public string sightReticleAnimationName = "";
    public string cartridge1AnimationName = "";
    public string cartridge2AnimationName = "";

    public WeaponRecoilAnimation RecoilAnimation = new();

    /// <summary>Copies on other clients wait with their parts until their carrier's pose of the same frame is there.</summary>
    public bool ForceUpdate;
    public bool ForceUpdateInTpsView;
}

/// <summary>One move of a weapon, together with that of its carrier's hands.</summary>
public sealed class WeaponAnimationClip
{
    /// <summary>The states of the carrier's animator during which it plays; the first one chooses it.</summary>
    public List<string> sourceAnimationStateNameList = [];
    public List<int> sourceAnimationStateNameHashList = [];

    /// <summary>What the weapon's own animator plays.</summary>
    public string targetAnimationStateName = "";
    public int targetAnimationStateNameHash;

    /// <summary>Seconds at speed 1.</summary>
    public float clipDuration;
    public float clipSpeed;
    public List<WeaponAnimationEvent> eventList = [];
    public List<WeaponAnimationSegment> segmentsList = [];

    /// <summary>The names as the animators know them.</summary>
    public void UpdateHashes()
    {
        sourceAnimationStateNameHashList = [.. sourceAnimationStateNameList.Select(Animator.Hash)];
        targetAnimationStateNameHash = Animator.Hash(targetAnimationStateName);
    }
}

/// <summary>A moment of an animation with a sound.</summary>
public class WeaponAnimationEvent
{
    public int id = -1;

    /// <summary>In lengths of the move.</summary>
    public float normalizedTime;
    public WeaponEventType eventType;
}

/// <summary>A stretch of a move in which a part is seen or not.</summary>
public sealed class WeaponAnimationSegment
{
    public enum SegmentAction
    {
        Enable,
        Disable,
    }

    /// <summary>In lengths of the move; both ends belong to it.</summary>
    public float startEventNT;
    public float endEventNT;
    public WeaponPart weaponPart;
    public SegmentAction actionType;
}

/// <summary>How the body gives way to a shot.</summary>
public sealed class WeaponRecoilAnimation
{
    public Curve AnimationProgressCurve = new();

    /// <summary>Seconds.</summary>
    public float Duration = 1;
    public float BlendOffset;
    public float BlendDuration = 0.1f;
}

/// <summary>What is heard of a weapon's parts. The numbers travel.</summary>
public enum WeaponEventType : byte
{
    MagazineThrow = 30,
    MagazineAttachHand = 31,
    MagazineIn = 40,
    MagazineOut = 41,
    GunLock1 = 50,
    GunLock2 = 51,
    GunLock3 = 52,
    GunLock4 = 53,
    Deploy = 60,
    Hit1 = 61,
    Hit2 = 62,
    Event1 = 71,
    Event2 = 72,
    Event3 = 73,
    Event4 = 74,
}
