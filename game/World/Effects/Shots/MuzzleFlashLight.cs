/*
 * Switches a point light on at the muzzle for 0.04 seconds per shot. Initialize must come first,
 * because it creates the light and leaves it off. Flash enables the light and this component, and
 * OnFrame disables both once the time is over.
 */
namespace Korvanth.Vashmere.Effects;

/// <summary>Lights the first-person arms for a moment when the gun fires.</summary>
public sealed class MuzzleFlashLight : Component
{
    /// <summary>In seconds.</summary>
    private const float FlashDuration = 0.04f;

    private PointLight _light = null!;
    private float _lastFlashTime;

    public void Initialize(MuzzleFlashLightParams parameters)
    {
        _light = AddComponent<PointLight>();
        Enabled = _light.Enabled = false;
        (_light.Color, _light.Intensity, _light.Range) = (parameters.LightColor, parameters.LightIntensity, parameters.LightRange);
        _light.Mask = Layers.FpsLayerMask;
        Transform.LocalPosition = parameters.Offset;
    }

    /// <summary>Moves the light to another muzzle.</summary>
    public void AttachTo(Transform muzzle)
    {
        if (Transform.Parent != muzzle)
            Transform.SetParent(muzzle, keepWorld: false);
    }

    public void Flash()
    {
        Enabled = _light.Enabled = true;
        // A shot during a flash restarts the time, so rapid fire keeps the light on.
        _lastFlashTime = Time.Now;
    }

    protected override void OnFrame()
    {
        if (Time.Now - _lastFlashTime > FlashDuration)
            Enabled = _light.Enabled = false;
    }
}
