using System.Collections;
using Kr.KrPhysics;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>A quick coupler: takes tools that stand in the world, and sets them down again.</summary>
public sealed class KrMachineComponentConnector : KrMachineComponent, IKrOnTrigger
{
    /// <summary>A message is not queued again while one with its id is waiting.</summary>
    private const int SetDownMessageID = -117;

    /// <summary>Metres to another tool for which one may want to change, and seconds between two looks for it.</summary>
    private const float Near = 8, LooksEvery = 1;

    private static readonly List<Collider> around = [];

    /// <summary>Only tools that name it fit.</summary>
    public string connectorID = "";

    /// <summary>A template may begin with its tool attached.</summary>
    public bool connected;

    /// <summary>The point that takes the tool. What carries the point will carry the tool.</summary>
    public Transform rootTransform = null!;

    /// <summary>The attached tool, or the one within reach.</summary>
    public KrConnectableMachineComponent? connectableComponent;

    /// <summary>Shown while the coupler is free.</summary>
    public SceneObject? connectionPointVisualizer;

    /// <summary>The cylinder and the linkage that move the tool.</summary>
    [Unused] public KrHydraulicComponent? hydaulic;
    [Unused] public KrRotateWithComponent? rotateWithComponent;

    /// <summary>Its trigger notices tools.</summary>
    [Unused] public SceneObject? triggerTarget;

    private KrConnectableMachineComponentData connectableData = new();

    /// <summary>The tool with which the machine came.</summary>
    private KrConnectableMachineComponent? fittedTool;

    /// <summary>Tells how the tool can be taken again.</summary>
    private KrUIMessageWindow.KrUIMessageWindowData? setDown;

    /// <summary>The button is held for the tool, not for the coupler.</summary>
    private bool isForTool;
    private bool showsButton;
    private double looksAt;

    public KrPhysicsCallback TriggerCallback => KrPhysicsCallback.Enter | KrPhysicsCallback.Exit;

    public KrOnTrigger? TriggerComponent { get; set; }

    public SceneObject TargetSceneObject => triggerTarget ? triggerTarget : Object;

    public override void InitComponent()
    {
        if (!connectableComponent) return;
        fittedTool = connectableComponent;
        if (!connected)
        {
            ShowMark(true);
            return;
        }
        connectableData = connectableComponent.GetData(connectorID);
        connectableComponent.OnConnect();
        ShowMark(false);
    }

    public override void UpdateComponent()
    {
        if (Clock.Now >= looksAt) UpdateButton();
        if (KrInputManager.ActionWentDown) isForTool = ToolAnswers();
        if (KrInputManager.ActionWentUp && !isForTool)
            StartRoutine(ToggleComponentConnection());
    }

    /// <summary>Whoever works with the machine's own tool has no use for the button until he comes to another one.</summary>
    private void UpdateButton()
    {
        looksAt = Clock.Now + LooksEvery;
        bool isOfUse = !connected || connectableComponent != fittedTool || IsOtherToolNear();
        if (isOfUse != showsButton) ShowButton(isOfUse);
    }

    private bool IsOtherToolNear()
    {
        Physics.OverlapSphere(rootTransform.Position, Near, around);
        foreach (Collider part in around)
            if (part.Object.Get<KrConnectableMachineComponent>() is var tool && tool && tool.isConnectable(connectorID)
                && !tool.GetInParents<KrMachine>()) return true;
        return false;
    }

    private bool ToolAnswers() => connected && connectableComponent
        && connectableComponent.childMachineComponents.Exists(static part => part is IKrAnswersAction { HasUseForAction: true });

    /// <summary>Nobody could use the machine's own tool without it.</summary>
    public override void OnSelfDestruct()
    {
        if (fittedTool && !fittedTool.GetInParents<KrMachine>()) fittedTool.rootTransform.Object.Destroy();
    }

    /// <summary>A coupler whose tool has been taken elsewhere listens too, or it could never take one again.</summary>
    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        ShowMark(IsStateActive && !connected);
        HandleTriggerComponent(IsStateActive && !connected);
        if (showsButton && !IsStateActive) ShowButton(false);
        showsButton = false;
        looksAt = 0; // the screen is ready by the first frame
    }

    /// <summary>The button on the screen, with the name of its key.</summary>
    private void ShowButton(bool isShown)
    {
        showsButton = isShown;
        if (KrUIHUDController.Instance is { } hud) hud.SetupSpecialActionButton(isShown, isShown, KrMachineCategory.Hook);
    }

    private void ShowMark(bool isShown)
    {
        if (connectionPointVisualizer) connectionPointVisualizer.SetActive(isShown);
    }

    public void HandleTriggerComponent(bool activate)
    {
        if (activate && !TriggerComponent) KrOnTrigger.AddTriggerComponent(this);
        else if (!activate && TriggerComponent) TriggerComponent.RemoveTriggerComponent();
    }

    public void KrOnTriggerEnter(Collider other)
    {
        if (connected || !other) return;
        KrConnectableMachineComponent? tool = other.Object.Get<KrConnectableMachineComponent>();
        if (!tool || !tool.isConnectable(connectorID)) return;
        connectableComponent = tool;
        connectableData = tool.GetData(connectorID);
    }

    public void KrOnTriggerExit(Collider other)
    {
        if (!connected && other && other.Object.Get<KrConnectableMachineComponent>() == connectableComponent) connectableComponent = null;
    }

    /// <summary>The relay passes on no stays.</summary>
    public void KrOnTriggerStay(Collider other) => throw new NotImplementedException();

    /// <summary>The player's button, from the next physics step on.</summary>
    public IEnumerator ToggleComponentConnection()
    {
        yield return Wait.PhysicsStep;
        if (!connectableComponent) yield break;
        if (connected) Detach(connectableComponent);
        else Attach(connectableComponent);
    }

    private void Detach(KrConnectableMachineComponent tool)
    {
        bool ignoresRules = KrAdministration.Instance && KrAdministration.Instance.ignoreFunctionSwitch;
        if (!ignoresRules && tool.childMachineComponents.Exists(static part => !part.CanDisconnect()))
        {
            KrUIWindowController.ShowMessageWindow(Localization.KrText.toolNotGrounded);
            return;
        }
        Log.Info("Disconnect Component");
        machine.DisconnectComponents(tool.childMachineComponents);
        if (hydaulic)
        {
            hydaulic.isEnabled = false;
            hydaulic.target = null;
        }
        if (rotateWithComponent)
        {
            rotateWithComponent.isEnabled = false;
            rotateWithComponent.A = rotateWithComponent.B = null!;
        }
        tool.rootTransform.SetParent(null, keepWorld: true);
        tool.StandFree();
        LetPass(tool);
        tool.OnDisconnect();
        ShowMark(true);
        connected = false;
        HandleTriggerComponent(true);
        KrUIWindowController.ShowMessageWindow(setDown = new(Localization.KrText.toolSetDown.Translate(), 3, SetDownMessageID));
    }

    private void Attach(KrConnectableMachineComponent tool)
    {
        Vector3 position = tool.rootTransform.Position;
        Quaternion rotation = tool.rootTransform.Rotation;
        foreach (KrMachineComponent part in tool.childMachineComponents)
            if (!part.IsConnectable(rootTransform, connectableData.localPosition, connectableData.localRotation)) return;
        Log.Info("Connect Component");
        if (setDown is not null) KrUIWindowController.TakeBack(setDown);
        setDown = null;
        HandleTriggerComponent(false);
        tool.GiveUpBody();
        tool.rootTransform.SetPose(rootTransform.ToWorldPoint(connectableData.localPosition),
            rootTransform.Rotation * connectableData.localRotation);
        tool.rootTransform.SetParent(rootTransform.Parent, keepWorld: true);
        machine.ConnectComponents(tool.childMachineComponents, rootTransform, position, rotation);
        foreach (KrMachineComponent part in tool.childMachineComponents)
            if (part.ControlsRigidbody)
                part.OverrideComponentOffset(connectableData.savedCurrentPositionOffset, connectableData.savedCurrentRotationOffset);
        connected = true;
        ShowMark(false);
        tool.OnConnect();
        AimAt(tool);
    }

    /// <summary>The coupler and the boom that carries it can back out of the tool.</summary>
    private void LetPass(KrConnectableMachineComponent tool)
    {
        Body? arm = rootTransform.Object.GetInParents<Body>();
        for (int i = 0; i < 2 && arm; i++)
        {
            tool.LetPass(arm);
            SceneObject? carrier = arm.Object.Parent;
            arm = carrier ? carrier.GetInParents<Body>() : null;
        }
    }

    private void AimAt(KrConnectableMachineComponent tool)
    {
        if (hydaulic && tool.hydraulicTarget is { } target)
        {
            hydaulic.target = target;
            hydaulic.isEnabled = true;
            hydaulic.CheckSetup();
        }
        if (!rotateWithComponent || tool.rotateWithA is not { } a || tool.rotateWithB is not { } b) return;
        rotateWithComponent.A = a;
        rotateWithComponent.B = b;
        rotateWithComponent.isEnabled = true;
    }
}
