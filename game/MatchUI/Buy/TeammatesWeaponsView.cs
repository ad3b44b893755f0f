using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Shows the weapons of the player's teammates.</summary>
public sealed class TeammatesWeaponsView : View
{
    private const int MostPlayers = 5;

    [Field]
    private PlayerWeaponsView _playerWeapons = null!;

    private ViewPool<PlayerWeaponsView> _pool = null!;

    public void Init() => _pool = new(_playerWeapons, MostPlayers);

    // To update the list, reset the counter, add all players and hide the remaining views.

    public void ResetCounter() => _pool.ResetCounter();

    public void AddPlayer(PlayerController player)
    {
        if (_pool.HasAvailable)
            _pool.Get().SetPlayer(player);
    }

    public void HideUnused() => _pool.HideUnused();
}
