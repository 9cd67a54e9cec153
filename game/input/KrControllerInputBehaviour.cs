/*
 * Answers names of buttons and axes by finding the item for each in inputConfigurations and asking
 * it. The constructors choose where the items come from: the wizard, the player's file or the
 * built-in mapping, and IsArranged tells whether it was one of the first two. UpdateModule is to
 * run once per frame, as it passes the elapsed time to the items that the queries then read. A
 * name without an item reads as 0 or as not held.
 */
using static Kr.KrInputManager;

namespace Kr;

/// <summary>Answers the logical names from a gamepad, by a mapping that the player can change.</summary>
public sealed partial class KrControllerInputBehaviour : KrInputBehaviour
{
    private OrderedDictionary<string, ItemConfiguration> inputConfigurations = [];
    private double lastUpdateTime;

    /// <summary>Takes the player's mapping, or the built-in one when there is none.</summary>
    public KrControllerInputBehaviour() => LoadDefaultBehaviour();

    /// <summary>
    /// With true, the player's file isn't even looked for, and IsArranged stays false.
    /// </summary>
    public KrControllerInputBehaviour(bool defaultMapping)
    {
        if (defaultMapping) GenerateXBoxMapping();
        else LoadDefaultBehaviour();
    }

    /// <summary>Takes the mapping that the player has made in the set-up.</summary>
    public KrControllerInputBehaviour(KrControllerSetupWizard? wizard)
    {
        // A new wizard already contains all its steps, so any wizard that isn't null counts as
        // arranged, whether its steps are finished or not.
        IsArranged = wizard is { Items.Count: > 0 };
        if (IsArranged) GenerateWizardMapping(wizard!);
        else LoadDefaultBehaviour();
    }

    /// <summary>
    /// The live dictionary and no copy: the Generate methods clear it in place, but ReadJSON swaps
    /// in a new one, so a reference kept from before would go stale.
    /// </summary>
    [Unused] public IReadOnlyDictionary<string, ItemConfiguration> InputConfigurations => inputConfigurations;

    public override InputBehaviourType BehaviourType => InputBehaviourType.Controller;

    /// <summary>Name of the first gamepad that has one, or an empty text.</summary>
    public static string ConnectedDeviceID
    {
        get
        {
            // Blank names are skipped and the rest trimmed: "", " " and "Pad " give "Pad".
            for (int i = 0; i < Gamepads.Names.Count; i++) if (Gamepads.Names[i].Trim() is { Length: > 0 } id) return id;
            return "";
        }
    }

    public void LoadDefaultBehaviour()
    {
        // A load that fails leaves inputConfigurations as it was; the built-in mapping then clears
        // and refills it.
        IsArranged = LoadControllerMapping();
        if (!IsArranged) GenerateXBoxMapping();
    }

    public override void UpdateModule()
    {
        // Measured from call to call, so time that passes without an update is counted in the next
        // one.
        float deltaTime = (float)(Clock.UnscaledNow - lastUpdateTime);
        lastUpdateTime = Clock.UnscaledNow;
        for (int i = 0; i < inputConfigurations.Count; i++) inputConfigurations.GetAt(i).Value.UpdateInput(deltaTime);
    }

    public override float GetAxis(string axisName, bool swapDirection = false)
    {
        if (!inputConfigurations.TryGetValue(axisName, out ItemConfiguration? item)) return 0;
        return swapDirection ? -item.GetAxis() : item.GetAxis();
    }

    public override bool GetButton(string keycode) =>
        inputConfigurations.TryGetValue(keycode, out ItemConfiguration? item) && item.GetButton();

    public override bool GetButtonUp(string keycode) =>
        inputConfigurations.TryGetValue(keycode, out ItemConfiguration? item) && item.GetButtonUp();

    public override bool GetButtonDown(string keycode) =>
        inputConfigurations.TryGetValue(keycode, out ItemConfiguration? item) && item.GetButtonDown();

    /// <summary>
    /// Despite the name, a button that is merely held counts, and so does any axis that isn't
    /// exactly 0; there is no dead zone at this point.
    /// </summary>
    public override bool AnyButtonDown()
    {
        for (int i = 0; i < inputConfigurations.Count; i++)
            if (inputConfigurations.GetAt(i).Value is var item && (item.GetButton() || item.GetAxis() != 0)) return true;
        return false;
    }
}
