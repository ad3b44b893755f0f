using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>What the player's teammates carry, so that the player can buy what is missing.</summary>
public sealed class TeammatesWeaponsView : View
{
    private const int MostPlayers = 5;

    [Field]
    private PlayerWeaponsView _playerWeapons = null!;

    private ViewPool<PlayerWeaponsView> _pool = null!;

    public void Init() => _pool = new(_playerWeapons, MostPlayers);

    // To refill the list, call this, add every player, then hide the unused rows.

    public void ResetCounter() => _pool.ResetCounter();

    public void AddPlayer(PlayerController player)
    {
        if (_pool.HasAvailable)
            _pool.Get().SetPlayer(player);
    }

    public void HideUnused() => _pool.HideUnused();
}
