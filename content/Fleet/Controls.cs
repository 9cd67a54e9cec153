using Kr.MachineSystem;

namespace Kr.Content.Fleet;

/// <summary>The sticks that move a machine's parts, in the three layouts that the player can choose from.</summary>
internal static class Controls
{
    private const string LeftX = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, LeftY = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL,
        RightX = KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, RightY = KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL;

    public static void Swing(this KrMovementComponent part) => part.Set(LeftX, LeftX);

    /// <summary>Up raises the boom. In the layouts of real machines the lever is pulled for that.</summary>
    public static void Boom(this KrMovementComponent part)
    {
        part.Set(RightY, LeftY);
        part.swapDefaultAxisForISO = part.swapSAEAxisInputDirection = true;
    }

    public static void Stick(this KrMovementComponent part) => part.Set(LeftY, RightY);

    public static void Bucket(this KrMovementComponent part) => part.Set(RightX, RightX);

    /// <summary>Up lifts a bed or a ramp, while the other hand drives.</summary>
    public static void TipBed(this KrMovementComponent part) => part.Set(RightY, RightY);

    public static void Set(this KrMovementComponent part, string axis, string saeAxis) =>
        (part.inputAxis_krDefault, part.inputAxis_SaeEuro) = (axis, saeAxis);
}
