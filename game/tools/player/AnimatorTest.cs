namespace Korvanth.Vashmere.Player.Test;

/// <summary>Moves a character's left hand to one mark and the elbow to another, to test the arm's pose.</summary>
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
