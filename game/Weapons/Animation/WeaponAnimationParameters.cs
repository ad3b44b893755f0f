namespace Korvanth.Vashmere.Weapons;

/// <summary>How a weapon is held and animated, in first person and in third person.</summary>
public sealed class WeaponAnimationParameters : DataAsset
{
    /// <summary>Animates the weapon itself.</summary>
    public AnimatorGraph? animatorController;

    /// <summary>Animates the left hand if it is not animated together with the arm.</summary>
    public AnimatorGraph? lHandAnimatorController;
    public AnimatorGraph? rHandAnimatorController;

    /// <summary>The animations of the weapon that go with those of the player's hands.</summary>
    public List<WeaponAnimationClip> animationClipList = [];

    /// <summary>The position of the first-person camera relative to the spine.</summary>
    public TransformTR fpsCamOffset = new();

    /// <summary>The same for the classic field of view.</summary>
    public TransformTR FpsCamOffsetClassic = new();
    public TransformTR spineFPSDirectorTR = new();
    public TransformTR weaponDirectorOnStand = new();
    public TransformTR weaponDirectorOnCrouch = new();

    /// <summary>The strength of the arms' shaking while walking.</summary>
    public float ArmsShakeMult = 1;

    // The names of parts in the animations, if they differ from those in the model.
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

    /// <summary>Whether, on other clients, the weapon's parts are only moved after the player's pose for the frame is known.</summary>
    public bool ForceUpdate;
    public bool ForceUpdateInTpsView;
}

/// <summary>An animation of a weapon that goes with an animation of the player's hands.</summary>
public sealed class WeaponAnimationClip
{
    /// <summary>The states of the player's animator during which it plays. The first of them starts it.</summary>
    public List<string> sourceAnimationStateNameList = [];
    public List<int> sourceAnimationStateNameHashList = [];

    /// <summary>The state of the weapon's own animator.</summary>
    public string targetAnimationStateName = "";
    public int targetAnimationStateNameHash;

    /// <summary>The length in seconds at normal speed.</summary>
    public float clipDuration;
    public float clipSpeed;
    public List<WeaponAnimationEvent> eventList = [];
    public List<WeaponAnimationSegment> segmentsList = [];

    /// <summary>Computes the hashes of the state names.</summary>
    public void UpdateHashes()
    {
        sourceAnimationStateNameHashList = [.. sourceAnimationStateNameList.Select(Animator.Hash)];
        targetAnimationStateNameHash = Animator.Hash(targetAnimationStateName);
    }
}

/// <summary>A sound at a moment of an animation.</summary>
public class WeaponAnimationEvent
{
    public int id = -1;

    /// <summary>The time in the animation, from 0 (start) to 1 (end).</summary>
    public float normalizedTime;
    public WeaponEventType eventType;
}

/// <summary>A section of an animation in which a part is shown or hidden.</summary>
public sealed class WeaponAnimationSegment
{
    public enum SegmentAction
    {
        Enable,
        Disable,
    }

    /// <summary>The first and the last moment of the section, from 0 (start) to 1 (end) of the animation.</summary>
    public float startEventNT;
    public float endEventNT;
    public WeaponPart weaponPart;
    public SegmentAction actionType;
}

/// <summary>How the player's body moves back when firing.</summary>
public sealed class WeaponRecoilAnimation
{
    public Curve AnimationProgressCurve = new();

    /// <summary>In seconds.</summary>
    public float Duration = 1;

    /// <summary>The part of the movement that is skipped, in seconds.</summary>
    public float BlendOffset;

    /// <summary>The time in which the movement reaches its full strength, in seconds.</summary>
    public float BlendDuration = 0.1f;
}

/// <summary>The sounds of a weapon's parts. Messages contain the numbers, so don't change them.</summary>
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
