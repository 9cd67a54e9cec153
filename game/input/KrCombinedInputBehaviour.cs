using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>Several sources as one: all devices work at once. Axes add up; a button counts when any source has it.</summary>
public sealed class KrCombinedInputBehaviour : KrInputBehaviour
{
    private readonly List<KrInputBehaviour> behaviours = [];
    private InputBehaviourType behaviourTypes;

    /// <summary>
    /// Axes that were held when the screen went black, until they are let go. Meanwhile the game has put the machine elsewhere, and nobody
    /// wants to drive away from there.
    /// </summary>
    private readonly HashSet<string> heldInTheDark = [];

    public KrCombinedInputBehaviour(InputBehaviourType types)
    {
        foreach (InputBehaviourType type in (ReadOnlySpan<InputBehaviourType>)[InputBehaviourType.Touch, InputBehaviourType.Controller,
            InputBehaviourType.Keyboard])
            if ((types & type) != 0) AddBehaviourType(type);
    }

    /// <summary>The kinds of devices that take part.</summary>
    public InputBehaviourType RegisteredBehaviourTypes => behaviourTypes;

    public override InputBehaviourType BehaviourType => InputBehaviourType.None;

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
        int at = behaviours.FindIndex(source => source.BehaviourType == type);
        if (at >= 0) behaviours.RemoveAt(at);
        ArrangeMenus();
    }

    /// <summary>Puts a gamepad source with another mapping in place of the present one.</summary>
    public void UpdateControllerBehaviour(KrControllerInputBehaviour behaviour)
    {
        RemoveBehaviourType(InputBehaviourType.Controller);
        behaviourTypes |= InputBehaviourType.Controller;
        behaviours.Add(behaviour);
        ArrangeMenus();
    }

    /// <summary>A gamepad that the player has taught works in menus as it does in machines.</summary>
    private void ArrangeMenus() => NavigationKeys.ArrangedPad = GetControllerBehaviour() is { IsArranged: true } pad ? pad : null;

    public KrControllerInputBehaviour? GetControllerBehaviour()
    {
        foreach (KrInputBehaviour source in behaviours)
            if (source is KrControllerInputBehaviour pad) return pad;
        return null;
    }

    public bool AnyButtonDownOnController() => GetControllerBehaviour()?.AnyButtonDown() ?? false;

    public override float GetAxis(string axisName, bool swapDirection = false)
    {
        if (blockedInputs.Contains(axisName)) return 0;
        float sum = 0;
        foreach (KrInputBehaviour source in behaviours) sum += source.GetAxis(axisName, swapDirection);
        return IsLeftOver(axisName, sum) ? 0 : Math.Clamp(sum, -1, 1);
    }

    private bool IsLeftOver(string axisName, float value)
    {
        if (value == 0) heldInTheDark.Remove(axisName);
        else if (KrUIWindowController.IsBlack) heldInTheDark.Add(axisName);
        return heldInTheDark.Contains(axisName);
    }

    public override bool GetButton(string keycode)
    {
        if (blockedInputs.Contains(keycode)) return false;
        foreach (KrInputBehaviour source in behaviours) if (source.GetButton(keycode)) return true;
        return false;
    }

    public override bool GetButtonUp(string keycode)
    {
        if (blockedInputs.Contains(keycode)) return false;
        foreach (KrInputBehaviour source in behaviours) if (source.GetButtonUp(keycode)) return true;
        return false;
    }

    public override bool GetButtonDown(string keycode)
    {
        if (blockedInputs.Contains(keycode)) return false;
        foreach (KrInputBehaviour source in behaviours) if (source.GetButtonDown(keycode)) return true;
        return false;
    }

    public override bool AnyButtonDown()
    {
        foreach (KrInputBehaviour source in behaviours) if (source.AnyButtonDown()) return true;
        return false;
    }

    public override void UpdateModule()
    {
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
