namespace Kr.Content.Machines;

/// <summary>Keeps an object as upright as another one, however the arm leans on which it sits: a rope hangs from it.</summary>
internal sealed class HangsUpright : KrMachineComponent
{
    /// <summary>That of the machine unless it is set.</summary>
    public Transform? upright;

    public override void InitComponent()
    {
        if (upright is null) upright = machine.MainTransform;
        Hang();
    }

    public override void FixedUpdateComponent() => Hang();

    public override void UpdateComponent() => Hang();

    public override void ResetComponent(ResetObjectType setType) => Hang();

    private void Hang()
    {
        if (upright is not null) Transform.Rotation = upright.Rotation;
    }
}
