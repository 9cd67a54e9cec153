using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Keeps an object as upright as another one, however the arm leans on which it sits: a rope hangs from it.</summary>
internal sealed class HangsUpright : KrMachineComponent
{
    public Transform upright = null!;

    public override void InitComponent() => Hang();

    public override void FixedUpdateComponent() => Hang();

    public override void UpdateComponent() => Hang();

    public override void ResetComponent(ResetObjectType setType) => Hang();

    private void Hang() => Transform.Rotation = upright.Rotation;
}
