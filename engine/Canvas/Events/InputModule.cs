namespace Kr.Engine;

/// <summary>Turns devices into interface events. It sits on the event system's object; the first one that wants to is active.</summary>
public abstract class InputModule : Component
{
    public EventSystem System => Get<EventSystem>()!;

    /// <summary>Called in each frame, also while another module is active.</summary>
    public virtual void UpdateModule() { }

    /// <summary>The devices that the module needs are there.</summary>
    public virtual bool IsModuleSupported() => true;

    /// <summary>Something has happened that this module wants to deal with.</summary>
    public virtual bool ShouldActivateModule() => IsActiveAndEnabled;

    public virtual void ActivateModule() { }

    public virtual void DeactivateModule() { }

    /// <summary>Sends the events of this frame.</summary>
    public abstract void Process();
}
