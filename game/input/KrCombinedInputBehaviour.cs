/*
 * Joins touch, gamepad and keyboard sources behind the interface of a single one. Queries without
 * a device filter pass None to the internal overloads, which drop blocked names, skip the excluded
 * devices and then sum the axes or look for the first source that says yes. Commands such as
 * PressButton go to each source in turn. The list of sources and the flags in behaviourTypes
 * change together, and after a change ArrangeMenus tells the menu navigation which gamepad to use.
 */
using static Kr.KrInputManager;

namespace Kr;

/// <summary>Several sources as one: all devices work at once. Axes add up; a button counts when any source has it.</summary>
public sealed class KrCombinedInputBehaviour : KrInputBehaviour
{
    private readonly List<KrInputBehaviour> behaviours = [];
    /// <summary>
    /// One flag for each kind taken in; it guards against adding a kind twice.
    /// </summary>
    private InputBehaviourType behaviourTypes;

    public KrCombinedInputBehaviour(InputBehaviourType types)
    {
        // Tests the flags one at a time, because AddBehaviourType takes a single kind. Touch and
        // Controller, for example, give two sources, in the order of this list.
        foreach (InputBehaviourType type in (ReadOnlySpan<InputBehaviourType>)[InputBehaviourType.Touch, InputBehaviourType.Controller,
            InputBehaviourType.Keyboard])
            if ((types & type) != 0) AddBehaviourType(type);
    }

    /// <summary>The kinds of devices that take part.</summary>
    public InputBehaviourType RegisteredBehaviourTypes => behaviourTypes;

    /// <summary>
    /// The combination is no device itself. None has no bits, so as a filter it excludes nothing.
    /// </summary>
    public override InputBehaviourType BehaviourType => InputBehaviourType.None;

    /// <summary>
    /// Matches exact values, so a combination of flags falls through to null.
    /// </summary>
    private static KrInputBehaviour? Create(InputBehaviourType type) => type switch
    {
        InputBehaviourType.Touch => new KrVirtualInputBehaviour(),
        InputBehaviourType.Controller => new KrControllerInputBehaviour(),
        InputBehaviourType.Keyboard => new KrKeyboardInputBehaviour(),
        _ => null,
    };

    /// <summary>Takes a single kind of devices in; nothing happens when it is there already.</summary>
    public void AddBehaviourType(InputBehaviourType type)
    {
        if ((behaviourTypes & type) != 0) return;
        behaviourTypes |= type;
        if (Create(type) is { } source) behaviours.Add(source);
        ArrangeMenus();
    }

    /// <summary>Drops a single kind of devices with all its state.</summary>
    public void RemoveBehaviourType(InputBehaviourType type)
    {
        if ((behaviourTypes & type) == 0) return;
        behaviourTypes &= ~type;
        // Looks for the source by its own BehaviourType, which must therefore equal the flag it
        // was added under.
        int at = behaviours.FindIndex(source => source.BehaviourType == type);
        if (at >= 0) behaviours.RemoveAt(at);
        ArrangeMenus();
    }

    /// <summary>Puts a gamepad source with another mapping in place of the present one.</summary>
    public void UpdateControllerBehaviour(KrControllerInputBehaviour behaviour)
    {
        // Clears the old gamepad source and its flag first; without one this does nothing. The new
        // source is added directly, since AddBehaviourType would create a fresh one instead of
        // taking this mapping.
        RemoveBehaviourType(InputBehaviourType.Controller);
        behaviourTypes |= InputBehaviourType.Controller;
        behaviours.Add(behaviour);
        ArrangeMenus();
    }

    /// <summary>A gamepad that the player has taught works in menus as it does in machines.</summary>
    private void ArrangeMenus() => NavigationKeys.ArrangedPad = GetControllerBehaviour() is { IsArranged: true } pad ? pad : null;

    /// <summary>
    /// Null when no gamepad takes part.
    /// </summary>
    public KrControllerInputBehaviour? GetControllerBehaviour()
    {
        foreach (KrInputBehaviour source in behaviours)
            if (source is KrControllerInputBehaviour pad) return pad;
        return null;
    }

    public bool AnyButtonDownOnController() => GetControllerBehaviour()?.AnyButtonDown() ?? false;

    public override float GetAxis(string axisName, bool swapDirection = false) =>
        GetAxis(axisName, swapDirection, InputBehaviourType.None);

    public override bool GetButton(string keycode) => GetButton(keycode, InputBehaviourType.None);

    public override bool GetButtonUp(string keycode) => GetButtonUp(keycode, InputBehaviourType.None);

    public override bool GetButtonDown(string keycode) => GetButtonDown(keycode, InputBehaviourType.None);

    /// <param name="without">Devices that don't count.</param>
    internal float GetAxis(string axisName, bool swapDirection, InputBehaviourType without)
    {
        // A blocked name reads as zero before any source is asked.
        if (blockedInputs.Contains(axisName)) return 0;
        float sum = 0;
        foreach (KrInputBehaviour source in behaviours)
            if ((source.BehaviourType & without) == 0) sum += source.GetAxis(axisName, swapDirection);
        // Keeps the sum in the range of one device: a key at 1 and a stick at 0.5 give 1, not 1.5,
        // while 1 and -1 cancel out to 0.
        return Math.Clamp(sum, -1, 1);
    }

    /// <summary>
    /// The static lambda captures nothing; the name is passed as an argument, so a query needs no
    /// closure.
    /// </summary>
    internal bool GetButton(string name, InputBehaviourType without) => Any(name, without, static (source, name) => source.GetButton(name));

    /// <summary>
    /// One source is enough, so this can be true while another device still holds the same button.
    /// </summary>
    internal bool GetButtonUp(string name, InputBehaviourType without) =>
        Any(name, without, static (source, name) => source.GetButtonUp(name));

    internal bool GetButtonDown(string name, InputBehaviourType without) =>
        Any(name, without, static (source, name) => source.GetButtonDown(name));

    /// <summary>
    /// Shared by the three button queries: blocked names give false, and the search ends at the
    /// first source that agrees.
    /// </summary>
    private bool Any(string name, InputBehaviourType without, Func<KrInputBehaviour, string, bool> isSo)
    {
        if (blockedInputs.Contains(name)) return false;
        foreach (KrInputBehaviour source in behaviours)
            if ((source.BehaviourType & without) == 0 && isSo(source, name)) return true;
        return false;
    }

    /// <summary>
    /// Asks for no name, so blockedInputs plays no part here.
    /// </summary>
    public override bool AnyButtonDown()
    {
        foreach (KrInputBehaviour source in behaviours) if (source.AnyButtonDown()) return true;
        return false;
    }

    public override void UpdateModule()
    {
        // A source must not add or remove kinds of devices from within its update, because
        // changing the list during this loop throws.
        foreach (KrInputBehaviour source in behaviours) source.UpdateModule();
    }

    public override bool AxisExists(string axisName)
    {
        foreach (KrInputBehaviour source in behaviours) if (source.AxisExists(axisName)) return true;
        return false;
    }

    public override bool ButtonExists(string keycode)
    {
        foreach (KrInputBehaviour source in behaviours) if (source.ButtonExists(keycode)) return true;
        return false;
    }

    /// <summary>
    /// Goes to all kinds of devices; a source that takes the value shows it in the sum of GetAxis.
    /// </summary>
    public override void SetAxis(string axisName, float value)
    {
        foreach (KrInputBehaviour source in behaviours) source.SetAxis(axisName, value);
    }

    public override void PressButton(string keycode)
    {
        foreach (KrInputBehaviour source in behaviours) source.PressButton(keycode);
    }

    public override void ReleaseButton(string keycode)
    {
        foreach (KrInputBehaviour source in behaviours) source.ReleaseButton(keycode);
    }

    /// <summary>
    /// Reaches the sources present now. No names are kept here, so a source added later isn't told
    /// of them by this class.
    /// </summary>
    public override void RegisterAxis(string newAxis)
    {
        foreach (KrInputBehaviour source in behaviours) source.RegisterAxis(newAxis);
    }

    public override void RegisterButton(string newButton)
    {
        foreach (KrInputBehaviour source in behaviours) source.RegisterButton(newButton);
    }

    public override void UnregisterAxis(string deleteAxis)
    {
        foreach (KrInputBehaviour source in behaviours) source.UnregisterAxis(deleteAxis);
    }

    public override void UnregisterButton(string deleteButton)
    {
        foreach (KrInputBehaviour source in behaviours) source.UnregisterButton(deleteButton);
    }
}
