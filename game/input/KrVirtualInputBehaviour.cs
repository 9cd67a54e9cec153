/*
 * Keeps one table of axes and one of buttons, which the setters fill and the getters read under
 * the same names. Both sides go through Axis and Button, which add a missing entry, so a name
 * needs no registration beforehand. While the manager's inputs are deactivated, reads by name give
 * 0 or false, but writes still reach the tables.
 */
using static Kr.KrInputManager;

namespace Kr;

/// <summary>
/// What controls on the screen and the tilted device write, by name. A name that nobody knows yet is registered by its first use.
/// </summary>
public sealed class KrVirtualInputBehaviour : KrInputBehaviour
{
    private readonly Dictionary<string, KrVirtualAxis> virtualAxes = [];
    private readonly Dictionary<string, KrVirtualButton> virtualButtons = [];

    [Unused] public IReadOnlyDictionary<string, KrVirtualAxis> VirtualAxes => virtualAxes;

    [Unused] public IReadOnlyDictionary<string, KrVirtualButton> VirtualButtons => virtualButtons;

    public override InputBehaviourType BehaviourType => InputBehaviourType.Touch;

    /// <summary>
    /// False without a manager instance, so input then gets through.
    /// </summary>
    private static bool IsDeaf => KrInputManager.Instance && KrInputManager.Instance.deactiveInputs;

    private KrVirtualAxis Axis(string name)
    {
        if (!virtualAxes.TryGetValue(name, out KrVirtualAxis? axis)) virtualAxes[name] = axis = new KrVirtualAxis(name);
        return axis;
    }

    private KrVirtualButton Button(string name)
    {
        if (!virtualButtons.TryGetValue(name, out KrVirtualButton? button)) virtualButtons[name] = button = new KrVirtualButton(name);
        return button;
    }

    public override float GetAxis(string axisName, bool swapDirection = false)
    {
        if (IsDeaf) return 0;
        // Reading adds an unknown name too, but not while deaf, as the return above comes first.
        float value = Axis(axisName).Value;
        return swapDirection ? -value : value;
    }

    public override bool GetButton(string keycode) => !IsDeaf && Button(keycode).GetButton;

    public override bool GetButtonUp(string keycode) => !IsDeaf && Button(keycode).GetButtonUp;

    public override bool GetButtonDown(string keycode) => !IsDeaf && Button(keycode).GetButtonDown;

    public override bool AnyButtonDown()
    {
        // Asks GetButton, not GetButtonDown; below, an axis counts at any value but 0, such as
        // -0.01.
        foreach (KrVirtualButton button in virtualButtons.Values) if (button.GetButton) return true;
        foreach (KrVirtualAxis axis in virtualAxes.Values) if (axis.Value != 0) return true;
        return false;
    }

    /// <summary>
    /// Asks the table directly, since Axis would add the name and make this true every time.
    /// </summary>
    public override bool AxisExists(string axisName) => virtualAxes.ContainsKey(axisName);

    public override bool ButtonExists(string keycode) => virtualButtons.ContainsKey(keycode);

    public override void SetAxis(string axisName, float value) => Axis(axisName).Value = value;

    public override void PressButton(string keycode) => Button(keycode).Press();

    public override void ReleaseButton(string keycode) => Button(keycode).Release();

    /// <summary>
    /// Only the adding matters here; a known name keeps its axis.
    /// </summary>
    public override void RegisterAxis(string newAxis) => Axis(newAxis);

    public override void RegisterButton(string newButton) => Button(newButton);

    /// <summary>
    /// An unknown name is ignored, and a removed one gets a new axis at its next use.
    /// </summary>
    public override void UnregisterAxis(string deleteAxis) => virtualAxes.Remove(deleteAxis);

    public override void UnregisterButton(string deleteButton) => virtualButtons.Remove(deleteButton);
}
