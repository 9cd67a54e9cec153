using static Kr.KrInputManager;

namespace Kr;

/// <summary>
/// The player's input as one thing on the screen hears it: only while that lies in front, and only what was pushed for it.
/// </summary>
/// <param name="deaf">Devices that it doesn't hear.</param>
public sealed class KrHeardInput(KrForeground place, InputBehaviourType deaf = InputBehaviourType.None) : KrInputBehaviour
{
    public override InputBehaviourType BehaviourType => InputBehaviourType.None;

    private bool Hears(string name) => Foreground == place && IsMeantForForeground(name);

    public override float GetAxis(string axisName, bool swapDirection = false) =>
        Hears(axisName) ? Sources.GetAxis(axisName, swapDirection, deaf) : 0;

    public override bool GetButton(string keycode) => Hears(keycode) && Sources.GetButton(keycode, deaf);

    public override bool GetButtonUp(string keycode) => Hears(keycode) && Sources.GetButtonUp(keycode, deaf);

    public override bool GetButtonDown(string keycode) => Hears(keycode) && Sources.GetButtonDown(keycode, deaf);

    public override bool AnyButtonDown() => Foreground == place && Sources.AnyButtonDown();
}
