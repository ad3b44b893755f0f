/*
 * Gives each registered caster a block of three entries in one shared particle array and submits
 * that array once per frame. Initialize sizes the arrays and queues the free block numbers,
 * Acquire and Release take blocks from that queue and return them, and OnLateFrame lets the
 * casters write their entries before the upload.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Draws the contact shadows of all players together. Each player has three of them.</summary>
[HookOrder(10)]
public sealed class ShadowsSystem : Singleton<ShadowsSystem>
{
    private readonly Queue<int> _freeSlots = [];
    private ShadowsSettings _settings = null!;
    private IShadowCaster?[] _casters = [];
    private Particle[] _particles = [];
    private ParticleEffect _particleSystem = null!;

    protected override void Initialize()
    {
        _settings = ResourceLoader.Load<ShadowsSettings>("Settings/ShadowSettings");
        _casters = new IShadowCaster?[_settings.MaxCasters];
        _particles = new Particle[_settings.MaxCasters * ShadowSlot.Size];
        for (var i = 0; i < _casters.Length; i++)
            _freeSlots.Enqueue(i);
        _particleSystem = Clone(_settings.ShadowsParticleSystem, Transform);
    }

    /// <summary>Reserves shadows for a player. Returns <see cref="ShadowSlot.None"/> if there are too many players.</summary>
    public ShadowSlot Acquire(IShadowCaster caster)
    {
        if (!_freeSlots.TryDequeue(out var i))
            return ShadowSlot.None;
        _casters[i] = caster;
        // Block 2 gets particles 6, 7 and 8, and Release divides 6 by 3 to find block 2 again.
        return ShadowSlot.From(i * ShadowSlot.Size);
    }

    public void Release(ShadowSlot slot)
    {
        // Release a slot once only: a second call would queue its block twice, and two players
        // could then share it.
        if (slot.IsNone)
            return;
        var i = slot.main / ShadowSlot.Size;
        _freeSlots.Enqueue(i);
        _casters[i] = null;
        // The whole array is still submitted, so size 0 keeps the old shadows from staying behind.
        _particles[slot.main].Size = _particles[slot.leftFoot].Size = _particles[slot.rightFoot].Size = 0;
    }

    protected override void OnLateFrame()
    {
        foreach (var caster in _casters)
            caster?.UpdateShadow(_particles, _settings.RenderData);
        _particleSystem.SetParticles(_particles);
    }
}
