namespace Kr.UI;

/// <summary>Shows some objects only while the player uses a gamepad.</summary>
public sealed class PadOnly : Component
{
    private readonly List<SceneObject> things = [];

    /// <summary>On a keyboard they mean nothing either, but then the whole row may stay.</summary>
    public void Add(SceneObject thing)
    {
        things.Add(thing);
        thing.SetActive(EventSystem.Device == UsedDevice.Gamepad);
    }

    protected override void OnEnable()
    {
        EventSystem.DeviceChanged.Add(Show);
        Show(EventSystem.Device);
    }

    protected override void OnDisable() => EventSystem.DeviceChanged.Remove(Show);

    private void Show(UsedDevice device)
    {
        foreach (SceneObject thing in things) if (thing != null) thing.SetActive(device == UsedDevice.Gamepad);
    }
}
