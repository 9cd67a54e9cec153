using Kr.Localization;

namespace Kr.MachineSystem;

/// <summary>A chute that is folded out by showing some objects and hiding others.</summary>
public sealed class KrVisualExtension : IKrPouringExtension
{
    private const string SetupError = "Setup error at Pouring component visual Extension";

    public SceneObject[] extensionGos = [];

    /// <summary>For each object, whether it is seen while the chute is folded out. Otherwise it is seen while that is folded.</summary>
    public bool[] visibleAtStateOne = [];

    public KrText ContextMenuText => KrText.toggleChuteExtension;

    public int State { get; private set; }

    public bool CheckSetup()
    {
        if (extensionGos.Length != visibleAtStateOne.Length) Log.Error(SetupError);
        else if (Array.Exists(extensionGos, static part => !part)) Log.Error(SetupError + ". Something is not assigned");
        else return true;
        return false;
    }

    public void ToggleExtension()
    {
        State = 1 - State;
        if (extensionGos.Length != visibleAtStateOne.Length)
        {
            Log.Error(SetupError);
            return;
        }
        for (int i = 0; i < extensionGos.Length; i++) extensionGos[i].SetActive(visibleAtStateOne[i] == (State == 1));
    }
}
