using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>The right stick where the machine has no use for it: it turns the view, so that the driver looks round and steers.</summary>
internal static class KrLookingStick
{
    /// <summary>The gamepad, and what is drawn on the screen.</summary>
    private static readonly KrInputBehaviour both = new KrHeardInput(KrForeground.World, deaf: InputBehaviourType.Keyboard);

    private static readonly KrInputBehaviour gamepad = new KrHeardInput(KrForeground.World, deaf: InputBehaviourType.TouchAndKeyBoard);

    /// <summary>Its part in turning the view in this frame.</summary>
    public static Vector2 Push()
    {
        Vector2 push = PushOf(both);
        if (push == Vector2.Zero || !KrUIHUDController.IsRightStickFree(isUpNeeded: false)) return Vector2.Zero;
        if (KrUIHUDController.IsRightStickFree(isUpNeeded: true)) return push;
        // The stick on the screen bears the picture of the bed: nobody pushes that one up in order to look.
        if (KrUIHUDController.PartOnRearLever && PushOf(gamepad) is var ofPad && ofPad != Vector2.Zero) return ofPad;
        return MathF.Abs(push.X) > MathF.Abs(push.Y) ? push with { Y = 0 } : Vector2.Zero;
    }

    private static Vector2 PushOf(KrInputBehaviour stick) =>
        new(stick.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL), stick.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL));
}
