using Kr.MachineSystem;
using Kr.UI;

namespace Kr;

// What marks cargo, hooks and places on the ground. Static, so that machines can work in a scene without cargo.
public partial class KrCargoManager
{
    private const float TurnEachFrame = 0.3f;
    private const float BobSpeed = 0.1f;
    private const float BobHeight = 0.2f;

    private static readonly ShaderValue tintColor = "_TintColor";

    /// <summary>The material also shows ghosts of pieces, which one can look through.</summary>
    private static readonly ShaderValues opaque = MakeOpaque();

    /// <summary>Marks a place on the ground.</summary>
    public static Mesh? targetIndicatorMesh;

    /// <summary>Marks what lies straight below a hook or bucket; the second one also points to the nearest cargo.</summary>
    public static Mesh? hookIndicatorMeshClear;
    public static Mesh? hookIndicatorMeshDirection;
    public static Material? hookIndicatorMaterial;

    /// <summary>Marks where a hook takes cargo, before and after it has chosen the piece.</summary>
    public static Mesh? indicatorMeshDefault;
    public static Mesh? indicatorMeshTriggered;

    /// <summary>Also for the ghost of a piece where it would be put down.</summary>
    public static Material? indicatorMaterial;
    public static Material? indicatorMaterialTint;

    /// <summary>Marks a cell of a cargo area.</summary>
    public static Mesh? cargoGridIndicator;
    public static Mesh? basicCube;
    public static Mesh? drillingIndicatorAdditionalMesh;

    /// <summary>A copy of its own for whoever colours it.</summary>
    public static Material? hookIndicatorMaterialInstance;

    private Quaternion indicatorRotation = Quaternion.Identity;
    private Quaternion rotateSpeed;
    private Vector3 indicatorOffset;
    private bool hookComponentActive;

    /// <summary>A hook works now, so cargo shows where it can be taken.</summary>
    public bool HookComponentActive { set => hookComponentActive = value; }

    private static void MakeIndicators()
    {
        const int Segments = 16;
        basicCube = KrMeshCreator.Cube(1, 1, 1, "BasicCube");
        cargoGridIndicator = KrMeshCreator.Plane(1, 1, "GridIndicator", KrUIHelper.COLOR_YELLOW_50);
        if (!indicatorMeshDefault)
            indicatorMeshDefault = KrMeshCreator.Sphere(0.5f, Segments, Segments, "DefaultIndicator", new Color32(248, 255, 122, 255));
        if (!indicatorMeshTriggered)
            indicatorMeshTriggered = KrMeshCreator.Sphere(0.5f, Segments, Segments, "TriggeredIndicator", new Color32(41, 255, 69, 255));
        if (!drillingIndicatorAdditionalMesh)
            drillingIndicatorAdditionalMesh = KrMeshCreator.Plane(0.8f, 0.8f, "DrillingIndicatorAdditional", KrUIHelper.COLOR_YELLOW_50);
        if (hookIndicatorMaterial) hookIndicatorMaterialInstance = hookIndicatorMaterial.Copy();
    }

    private void ResetIndicators()
    {
        TintHookIndicator();
        indicatorRotation = Quaternion.Identity;
        indicatorOffset = Vector3.Zero;
        rotateSpeed = Turn.Euler(0, TurnEachFrame, 0);
        hookComponentActive = false;
    }

    private static void TintHookIndicator()
    {
        if (hookIndicatorMaterial) hookIndicatorMaterial.Values.Set(tintColor, new Vector4(0, 0, 0, 1));
    }

    private void OnLateUpdate()
    {
        HideUnseen();
        if (hookComponentActive) DrawIndicators();
    }

    private void DrawIndicators()
    {
        float phase = (float)(Clock.Now * BobSpeed % (2 * BobHeight));
        indicatorOffset.Y = BobHeight / 2 - MathF.Abs(phase - BobHeight); // up and down at the same speed
        indicatorRotation = Quaternion.Normalize(indicatorRotation * rotateSpeed);
        if (!KrGameSettings.CargoTriggerIndicator || !indicatorMaterial) return;
        string? meant = KindForHook;
        foreach (CargoRef piece in cargoObjects.Values)
            if ((meant ?? piece.data.cargoID) == piece.data.cargoID && piece.obj && IsMarked(piece, piece.obj)) DrawIndicator(piece.obj);
    }

    /// <summary>Whoever is led to a piece would take the wrong one if all bore the same mark. Null: any will do.</summary>
    private static string? KindForHook
    {
        get
        {
            if (KrMachineManager.CurrentMachine is not { hookComponents: [var hook, ..] }) return null;
            if (!hook.showIndicator || hook.IsLed && hook.HasConnectedCargo) return "";
            return hook.IsLed ? hook.Sought!.data.cargoID : null;
        }
    }

    /// <summary>A hook could take the piece. A rack is offered only once what lies in it is tied down.</summary>
    private static bool IsMarked(CargoRef piece, KrCargoObject cargo)
    {
        if (!cargo.TriggerActive || !cargo.IsFree || cargo.initState == KrCargoObject.CargoState.IsForceStatic) return false;
        return cargo.AdditionalCargoType switch
        {
            KrCargoObject.AdditionalType.Container => false,
            KrCargoObject.AdditionalType.Frame => cargo.CargoFrame && cargo.CargoFrame.CargosFixated,
            _ => true,
        };
    }

    private void DrawIndicator(KrCargoObject cargo)
    {
        if (cargo.IsTriggered && KrAdministration.IsConsole) return; // a line of the HUD tells of it there
        Mesh? mesh = cargo.IsTriggered ? indicatorMeshTriggered : indicatorMeshDefault;
        if (!mesh) return;
        Matrix4x4 at = Matrix4x4.CreateScale(cargo.triggerSize) * Matrix4x4.CreateFromQuaternion(indicatorRotation);
        at.Translation = cargo.Trigger.Transform.Position + indicatorOffset;
        Draw.Mesh(mesh, at, indicatorMaterial!, values: opaque, shadows: ShadowCasting.Off);
    }

    private static ShaderValues MakeOpaque()
    {
        var values = new ShaderValues();
        values.Set("_Color", Vector4.One);
        return values;
    }
}
