namespace Korvanth.Vashmere.Player.Test;

/// <summary>Moves a character's left hand and elbow to two markers, to test the pose of the arm.</summary>
public sealed class AnimatorTest : Component
{
    [Field]
    private SceneObject _goalIkTestObj = null!;

    [Field]
    private SceneObject _hintIkTestObj = null!;

    [Field]
    private Animator _animatorForIkTest = null!;

    public bool IkEnabled;

    protected override void OnAnimatorIk()
    {
        if (!IkEnabled)
            return;
        var goal = _goalIkTestObj.Transform;
        _animatorForIkTest.SetIk(IkLimb.LeftHand, goal.Position, goal.Rotation, weight: 1, _hintIkTestObj.Transform.Position);
    }
}
