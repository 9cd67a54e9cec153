using Kr.MachineSystem;
using Kr.Mission;

namespace Kr;

// Near pieces are rigid bodies, farther ones stand still, and those still farther leave the scene until the player comes back.
public partial class KrCargoManager
{
    /// <summary>No piece belongs below or above these heights.</summary>
    private const float LowestPlace = 0;
    private const float HighestPlace = 200;

    /// <summary>From here distances are measured; the view's place unless set.</summary>
    public Transform? target;

    /// <summary>
    /// Metres. Pieces nearer than this are rigid bodies; those beyond the outer range leave the scene. Heights do not count.
    /// </summary>
    public float innerRange = 100;
    public float outerRange = 250;

    /// <summary>Those that are looked at in this frame, since events may bring or take pieces meanwhile.</summary>
    private readonly List<CargoRef> visited = [];

    private bool isFirstUpdate;

    private void UpdateCargoRange()
    {
        if (cargoObjects.Count == 0 || !KrAdministration.GameStarted || KrAdministration.GameLoading) return;
        if (KrAdministration.VehicleHallActive) return; // the view is elsewhere, not the player
        if (isFirstUpdate)
        {
            isFirstUpdate = false;
            return;
        }
        target ??= KrCameraManager.Instance ? KrCameraManager.Instance.cameraPivot : null;
        if (target is null) return;
        visited.Clear();
        visited.AddRange(cargoObjects.Values);
        foreach (CargoRef piece in visited)
        {
            if (piece.Frame is not null || !cargoObjects.ContainsKey(piece.data.cargoUID)) continue;
            bool isFrameFilled = UpdatePiece(piece);
            if (isFrameFilled) return;
        }
    }

    /// <summary>True when a frame has come into the scene with all that lies in it, which is enough for one frame of the game.</summary>
    private bool UpdatePiece(CargoRef piece)
    {
        // What somebody holds is brought back with its holder.
        if (piece.IsFree && piece.Position.Y is < LowestPlace or > HighestPlace) BringBack(piece);
        if (!piece.obj) return ShouldAppear(piece) && BringIntoScene(piece);
        KrCargoObject cargo = piece.obj;
        if (cargo.HasMoved()) CheckLocations(piece);
        if (cargo.initState != KrCargoObject.CargoState.IsForceStatic) Settle(piece, cargo);
        return false;
    }

    /// <summary>After the camera has moved, so that nothing is missing when the view jumps.</summary>
    private void HideUnseen()
    {
        if (!KrCameraManager.Instance) return;
        KrCameraFrustum seen = KrCameraManager.Instance.CameraFrustum;
        foreach (CargoRef piece in cargoObjects.Values) if (piece.obj) piece.obj.CheckFrustum(seen);
    }

    /// <summary>The square of the distance on the map.</summary>
    private float DistanceTo(CargoRef piece) => KrUtil.Distance2dSqr(piece.Position, target!.Position);

    private bool ShouldAppear(CargoRef piece) =>
        !piece.IsUnknownKind && (piece.data.isForceStatic || DistanceTo(piece) < outerRange * outerRange);

    /// <summary>Makes the piece what its distance asks for.</summary>
    private void Settle(CargoRef piece, KrCargoObject cargo)
    {
        if (piece.IsLoaded) return;
        float distance = DistanceTo(piece);
        if (distance < innerRange * innerRange)
        {
            // What a fork holds has no body of its own.
            if (cargo.initState != KrCargoObject.CargoState.IsDynamic && !piece.IsForked) cargo.ActivateRigidbody();
            return;
        }
        if (!cargo.IsFree) return;
        if (distance >= outerRange * outerRange) TakeFromScene(piece, cargo);
        else if (cargo.initState != KrCargoObject.CargoState.IsStatic) cargo.DeactivateRigidbody(KrCargoObject.CargoState.IsStatic);
    }

    /// <summary>Only the record stays. What lies in a frame goes with it.</summary>
    private static void TakeFromScene(CargoRef piece, KrCargoObject cargo)
    {
        piece.data = cargo.GeneratePersistenceData(isInstantiated: false);
        if (cargo.CargoFrame)
        {
            foreach (KrCargoObject? framed in cargo.CargoFrame.CargoObjects)
            {
                if (!framed) continue;
                framed.cargoRef.Frame = piece;
                framed.cargoRef.obj = null;
            }
        }
        cargo.Object.Destroy();
        piece.obj = null;
    }

    /// <summary>Gives a record its piece in the scene. True when it is a frame and other pieces came with it.</summary>
    private bool BringIntoScene(CargoRef piece)
    {
        piece.Free();
        bool isForceStatic = piece.data.isForceStatic;
        bool isNear = DistanceTo(piece) < innerRange * innerRange;
        KrCargoObject? cargo = piece.data.InstantiateCargoObject(isForceStatic || isNear, piece);
        if (!cargo) return false;
        if (isForceStatic) cargo.SetForceStatic(true);
        CheckLocations(piece);
        if (!cargo.CargoFrame || piece.data.framedCargos is null or []) return false;
        InstatiateFramedCargos(piece);
        return true;
    }
}
