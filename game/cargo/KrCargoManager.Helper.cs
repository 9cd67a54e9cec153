using Kr.UI;

namespace Kr;

// For developers: a click on the ground tells where the next piece is to be put.
public partial class KrCargoManager
{
    private const float HelperReach = 100;
    private const float HelperHeight = 0.1f;

    /// <summary>The place that was clicked; the origin until then.</summary>
    public Vector3 cargoHelperInitPos;

    public bool cargoHelperActive;

    /// <summary>Runs when the place has been chosen: whoever asked for it can show itself again.</summary>
    public Action? cargoHelperDone;

    public void EnableCargoHelper()
    {
        cargoHelperActive = true;
        cargoHelperInitPos = Vector3.Zero;
    }

    public void DisableCargoHelper()
    {
        cargoHelperActive = false;
        cargoHelperDone = null;
    }

    private void UpdateCargoHelper()
    {
        if (!cargoHelperActive || !KrAdministration.DevelopmentBuild || !KrKeys.WentDown(KeyCode.MouseLeft)) return;
        Camera? camera = KrCameraManager.CurrentCamera;
        if (camera)
        {
            Ray ray = camera.ViewRay(Mouse.Position / Display.Size);
            if (Physics.Raycast(ray.Origin, ray.Direction, out RayHit hit, HelperReach, KrLayerManager.SolidObjects))
                cargoHelperInitPos = hit.Point + new Vector3(0, HelperHeight, 0);
        }
        cargoHelperActive = false;
        KrUIManager.ShowHUD(false);
        cargoHelperDone?.Invoke();
    }
}
