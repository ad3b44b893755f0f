using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Computes how standing, crouching, aiming and moving change a gun's recoil and spread.</summary>
public sealed class GunHandling(GunParameters parameters)
{
    /// <summary>The fraction of the difference to a new stance that is left after 1/60 s, because the change is not immediate.</summary>
    private const float LeftAfterStep = 2 / 3f;
    private const float StepsPerSecond = 60;
    private const float CrouchedBelow = 0.5f;

    /// <summary>The factor for the recoil. The next one is for the spread of long fire.</summary>
    public float RecoilMult { get; private set; } = 1;
    public float AccuracyMult { get; private set; } = 1;

    /// <summary>The radius of the spread from moving, in degrees.</summary>
    public float Inaccuracy { get; private set; } = 1;

    public void Reset() => RecoilMult = AccuracyMult = 1;

    public void Update(MovementController feet, AimState aim, float seconds)
    {
        var (recoil, accuracy) = StanceOf(feet.TranslationData.standType.target <= CrouchedBelow, IsAtDot(aim));
        RecoilMult = Follow(RecoilMult, recoil, seconds);
        AccuracyMult = Follow(AccuracyMult, accuracy, seconds);

        if (feet.CurrentStateId() == MovementStateId.Jump)
            Inaccuracy = PlayerPhysicsSettings.AccurateInAir
                ? parameters.AccuracyAdditiveCurve.Evaluate(0) * AccuracyMult
                : parameters.AccuracyMultOnJump;
        else if (parameters.SightType != SightType.Default && aim == AimState.NotAiming)
            Inaccuracy = parameters.AdditiveNoAimDispertionCurve.Evaluate(feet.Velocity().Length()) * AccuracyMult;
        else
            Inaccuracy = Follow(Inaccuracy, parameters.AccuracyAdditiveCurve.Evaluate(feet.Velocity().Length()) * AccuracyMult, seconds);
    }

    /// <summary>Adds the spread from movement and stance to a shot.</summary>
    /// <param name="patternSpread">The radius of the random spread from long fire, in degrees.</param>
    public void ApplySpread(ShotDeviation deviation, float patternSpread)
    {
        var thrown = GunRecoil.RandomDiscPoint() * (AccuracyMult * patternSpread + Inaccuracy);
        deviation.XDeviation = deviation.XDeviation * RecoilMult + thrown.X;
        deviation.YDeviation = deviation.YDeviation * RecoilMult + thrown.Y;
    }

    private bool IsAtDot(AimState aim) => parameters.SightType == SightType.CollimatorSight && aim != AimState.NotAiming;

    private (float Recoil, float Accuracy) StanceOf(bool isCrouched, bool isAiming) =>
        (isCrouched, isAiming) switch
        {
            (true, true) => (parameters.RecoilAimMultOnCrouch, parameters.AccuracyAimMultOnCrouch),
            (true, false) => (parameters.RecoilMultOnCrouch, parameters.AccuracyMultOnCrouch),
            (false, true) => (parameters.RecoilAimMult, parameters.AccuracyAimMult),
            (false, false) => (1, 1),
        };

    private static float Follow(float from, float to, float seconds) =>
        Maths.Lerp(to, from, MathF.Pow(LeftAfterStep, seconds * StepsPerSecond));
}
