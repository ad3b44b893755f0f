using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>A button for the first action in its list that is possible for the player. It is hidden if none is.</summary>
public class FriendActionButton : Component
{
    /// <summary>The possible actions, most important first.</summary>
    [Field]
    private FriendActionKind[] _ids = [];

    [Field]
    private bool _isConditionTrue;

    [Field]
    private RelationshipStatus _conditionStatus;

    /// <summary>
    /// Visible if the relationship equals <see cref="_conditionStatus"/>, or if it differs, depending on <see cref="_isConditionTrue"/>.
    /// </summary>
    [Field]
    private SceneObject? _conditionObject;

    private Label? _label;
    private ZenkFriend _friend = null!;
    private IFriendAction? _action;

    public IFriendActionListener? Listener { get; set; }

    protected override void OnCreated()
    {
        _label = GetComponentInChildren<Label>(inactive: true);
        this.GetRequireComponent<Button>().Clicked += () => FriendActions.Run(_action!.Kind, _friend, Listener);
    }

    public void SetFriend(ZenkFriend friend)
    {
        _friend = friend;
        SetAction(_ids.Select(FriendActions.GetAction).FirstOrDefault(action => action != null && Offers(action, friend)));
        if (_conditionObject != null)
            _conditionObject.SetActive(friend.Relationship == _conditionStatus == _isConditionTrue);
    }

    public void SetAction(IFriendAction? action)
    {
        _action = action;
        SceneObject.SetActive(action != null);
        if (action != null && _label != null)
            _label.Text = GetText(action);
    }

    protected virtual bool Offers(IFriendAction action, ZenkFriend friend) => action.IsAvailable(friend);

    protected virtual string GetText(IFriendAction action) => action.LocalizedText;
}
