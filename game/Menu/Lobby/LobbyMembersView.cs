using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The places of a party: first its owner, then the other members, the invited players, and the free places.</summary>
public sealed class LobbyMembersView : View
{
    private const int MostMembers = 10;
    private const int SmallParty = 5;

    /// <summary>The order of a row from left to right: the owner (0) is in the middle, later members are further outside.</summary>
    private static readonly int[] _order = [3, 1, 0, 2, 4];

    [Field]
    private LobbyMemberView _lobbyMemberTemplate = null!;

    private ViewPool<LobbyMemberView> _slots = null!;
    private IComparer<ZenkFriend>? _comparer;
    private PartyStage? _stage;

    /// <param name="comparer">Sorts the members. Null keeps the order in which they joined.</param>
    public void Initialize(IComparer<ZenkFriend>? comparer)
    {
        _comparer = comparer;
        _stage = Scenes.FindFirst<PartyStage>(inactive: true);
        _slots = new ViewPool<LobbyMemberView>(_lobbyMemberTemplate, MostMembers);
        for (int line = 0; line < MostMembers; line += SmallParty)
            foreach (int place in _order)
                _slots.Views[line + place].Transform.SetLast();
    }

    public void SetLobby(ZenkLobby lobby)
    {
        var slots = _slots.GetMany(lobby.MaxMembers <= SmallParty ? SmallParty : MostMembers);
        IEnumerable<ZenkFriend> members = _comparer == null ? lobby.LobbyMembers : lobby.LobbyMembers.Order(_comparer);
        ZenkFriend[] present = [lobby.LobbyOwner, .. members.Where(member => member.Id != lobby.LobbyOwnerId)];
        int next = 0;
        foreach (var member in present)
            Add(member, isJoined: true);
        foreach (var invited in lobby.LobbyMemberInvites)
            Add(invited, isJoined: false);
        while (next < slots.Length)
            slots[next++].Clear();
        if (_stage != null && SceneObject.Active)
            _stage.Show(present, [.. slots.Select(slot => slot.CanvasRect)]);

        void Add(ZenkFriend player, bool isJoined)
        {
            if (next < slots.Length)
                slots[next++].Bind(player, lobby.GetMemberBadgeId(player.Id), player == lobby.LobbyOwner, isJoined);
        }
    }

    protected override void OnDisabled()
    {
        if (_stage != null)
            _stage.Show([], []);
    }

    public override void Hide()
    {
        base.Hide();
        foreach (var slot in _slots.ShownViews)
            slot.Clear();
        _slots.HideAll();
    }
}
