namespace Korvanth.Vashmere.Player;

/// <summary>A kind of movement, such as walking. It writes the wanted movement into <see cref="TranslationData"/>.</summary>
public abstract class MovementState(MovementStateMachine stateMachine, MovementController controller) : State<MovementStateId>
{
    private readonly List<ValueBlender> _blenders = [];

    protected MovementController Controller { get; } = controller;
    protected MovementStateMachine StateMachine { get; } = stateMachine;
    protected TranslationData Data { get; } = controller.TranslationData;
    protected PlayerTranslationParameters Parameters { get; } = controller.TranslationParameters;
    protected CharacterCapsule Body { get; } = controller.CharacterBody;

    protected MovementInput Input => Controller.Input;
    protected float DeltaTime => Controller.DeltaTime;

    /// <summary>The transform of the visible model.</summary>
    protected Transform CharacterTransform => Controller.CharacterTransform;

    protected sealed override float GetTime() => Controller.LocalTime;

    public bool IsBlending()
    {
        foreach (var blender in _blenders)
            if (!blender.IsFinished(CurrentTime))
                return true;
        return false;
    }

    protected void Stand() =>
        Shape(Parameters.characterColliderParameters.HeightOnStand, Parameters.characterColliderParameters.CenterOnStand);

    protected void Duck() =>
        Shape(Parameters.characterColliderParameters.HeightOnCrouch, Parameters.characterColliderParameters.CenterOnCrouch);

    // On other clients the state is entered every frame. Don't change the capsule each time.
    private void Shape(float height, Vector3 center)
    {
        if (Body.Height == height && Body.Center == center)
            return;
        Body.Height = height;
        Body.Center = center;
    }
}
