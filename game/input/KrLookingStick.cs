using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>The right stick where the machine has no use for it: it turns the view, so that the driver looks round and steers.</summary>
internal sealed class KrLookingStick
{
    /// <summary>A stick that is pushed less is on its way back, or doesn't rest quite in the middle.</summary>
    private const float LetGo = 0.25f;

    /// <summary>The gamepad, and what is drawn on the screen.</summary>
    private static readonly KrInputBehaviour both = new KrHeardInput(KrForeground.World, deaf: InputBehaviourType.Keyboard);

    private static readonly KrInputBehaviour gamepad = new KrHeardInput(KrForeground.World, deaf: InputBehaviourType.TouchAndKeyBoard);

    /// <summary>What this push is for, until it is let go, where up and down also tip a load.</summary>
    private bool? looks;

    /// <summary>The stick on the screen bears the picture of what it moves: nobody pushes that up in order to look.</summary>
    private static bool IsGamepadPushed => PushOf(gamepad) != Vector2.Zero;

    /// <summary>Its part in turning the view in this frame.</summary>
    public Vector2 Push()
    {
        Vector2 push = PushOf(both);
        bool isLetGo = push.Length() < LetGo;
        if (isLetGo) looks = null;
        if (push == Vector2.Zero || !KrUIHUDController.IsRightStickFree(isUpNeeded: false)) return Vector2.Zero;
        if (KrUIHUDController.IsRightStickFree(isUpNeeded: true)) return push;
        bool isSideways = MathF.Abs(push.X) > MathF.Abs(push.Y);
        KrBulkCargoComponent? bed = IsGamepadPushed ? KrUIHUDController.BedOnRightStick : null;
        if (!bed) return isSideways ? push with { Y = 0 } : Vector2.Zero;
        // Nobody who looks up means to lose his load: only who stands where it may lie and pushes straight up tips it.
        // It comes down on the way, too.
        bool isForView = looks
            ?? (isSideways || !(KrMachineManager.CurrentMachine!.IsDriving ? bed.IsUp && push.Y < 0 : bed.IsWorthTipping));
        if (!isLetGo) looks = isForView;
        return isForView ? push : Vector2.Zero;
    }

    private static Vector2 PushOf(KrInputBehaviour stick) =>
        new(stick.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL), stick.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL));
}
