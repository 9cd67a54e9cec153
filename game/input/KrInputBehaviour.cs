namespace Kr;

/// <summary>A source of player input. It answers logical names, never devices; names are compared exactly.</summary>
public abstract class KrInputBehaviour
{
    protected readonly HashSet<string> blockedInputs = [];

    public abstract KrInputManager.InputBehaviourType BehaviourType { get; }

    /// <summary>Value of an axis from -1 to 1; 0 for an unknown name. Swapped, it is negated.</summary>
    public abstract float GetAxis(string axisName, bool swapDirection = false);

    /// <summary>Whether a button is held.</summary>
    public abstract bool GetButton(string keycode);

    /// <summary>Whether a button was released in this frame.</summary>
    public abstract bool GetButtonUp(string keycode);

    /// <summary>Whether a button was pressed in this frame.</summary>
    public abstract bool GetButtonDown(string keycode);

    /// <summary>Whether any button is held or any stick is pushed.</summary>
    public abstract bool AnyButtonDown();

    /// <summary>Called once per frame.</summary>
    public virtual void UpdateModule() { }

    public virtual bool AxisExists(string axisName) => false;

    public virtual bool ButtonExists(string keycode) => false;

    public virtual void SetAxis(string axisName, float value) { }

    public virtual void PressButton(string keycode) { }

    public virtual void ReleaseButton(string keycode) { }

    public virtual void RegisterAxis(string newAxis) { }

    public virtual void RegisterButton(string newButton) { }

    public virtual void UnregisterAxis(string deleteAxis) { }

    public virtual void UnregisterButton(string deleteButton) { }

    /// <summary>Makes a name read as 0 and not held, whatever the devices do.</summary>
    [Unused] public virtual void BlockInput(string name) => blockedInputs.Add(name);

    /// <summary>Opens a blocked name again; false when it was not blocked.</summary>
    [Unused] public virtual bool RemoveInput(string name) => blockedInputs.Remove(name);

    [Unused] public void ResetBlockedInputs() => blockedInputs.Clear();
}
