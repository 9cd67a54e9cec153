/*
 * Puts the forms made from concreteTemplate into the scene, keeps a sign for each and swaps them
 * for finished concrete. PlaceForms fills concreteLogicParents, progressTransforms and lastStates
 * together, and ShowProgress relies on their common index. ShowFinalState builds the finished
 * concrete, removes the template instance and then sees to the drilled hole, for which
 * FindPiledGround must have run before. DestroyFinalState and DeleteGos each clear their own part,
 * so finished concrete can outlast the forms.
 */
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

// The forms, the signs over them, and the finished concrete that takes their place.
public sealed partial class KrConditionConcrete
{
    private const float SIGN_ALPHA = 0.7f, BACKGROUND_ALPHA = 0.5f;

    /// <summary>Finished concrete is shown at all; when the condition is fulfilled, or only when it ends.</summary>
    public bool showFinalState = true, showFinalStateOnConditionEnd;

    /// <summary>The task of this mission that has drilled the hole for the concrete.</summary>
    public string connectedDrillingConditionID = "";

    /// <summary>The hole stays open.</summary>
    public bool disableTerrainReset;

    /// <summary>
    /// Entry i here, in progressTransforms and in concreteLogicParents belongs to the same form.
    /// PlaceForms clears and refills all three in one go to keep that so.
    /// </summary>
    private readonly List<float> lastStates = [];
    private readonly List<Transform> progressTransforms = [];
    private KrConcreteLogicParent[] concreteLogicParents = [];
    private SceneObject? templateInstance, finalState;
    private IKrPiledGround? connectedDrillingConditon;

    public IReadOnlyList<KrConcreteLogicParent> Forms => concreteLogicParents;

    private Quaternion FormRotation => Turn.Euler(rotation.X, rotation.Y, rotation.Z);

    private void PlaceForms()
    {
        ClearProgressTransforms();
        lastStates.Clear();
        TakeForms();
        foreach (KrConcreteLogicParent form in concreteLogicParents)
        {
            form.InitConcrete(Transform, offset, FormRotation);
            progressTransforms.Add(new SceneObject("ConcreteProgress " + form.Name, Object).Transform);
            lastStates.Add(0);
        }
    }

    private void TakeForms()
    {
        templateInstance = concreteTemplate?.Create();
        concreteLogicParents = templateInstance ? [.. templateInstance.GetAllInChildren<KrConcreteLogicParent>()] : [];
    }

    private void ShowProgress(int form)
    {
        Transform sign = progressTransforms[form];
        sign.Position = concreteLogicParents[form].progressPosition;
        KrUIManager.RegisterProgress(
            $"Progress_{form}", sign, ProgressOf(form), KrSprite.x50_Icons_Job, BACKGROUND_ALPHA, SIGN_ALPHA, SIGN_ALPHA);
    }

    public void ClearProgressTransforms()
    {
        foreach (Transform sign in progressTransforms) if (!sign.Object.IsDestroyed) sign.Object.Destroy();
        progressTransforms.Clear();
    }

    private void FindPiledGround()
    {
        // Without an ID there is no hole to look for, and the field keeps what it had. OfType also
        // drops steps where the lookup gave null, so the first piled ground found wins.
        if (connectedDrillingConditionID.Length == 0) return;
        connectedDrillingConditon = Mission.submissions
            .Select(step => step.GetStructureObjectByID(connectedDrillingConditionID, searchActions: false))
            .OfType<IKrPiledGround>().FirstOrDefault();
        if (!connectedDrillingConditon.IsAlive())
            Log.Error($"{DebugHeader}Could not find connected drilling condition '{connectedDrillingConditionID}'.");
    }

    public void ShowFinalState()
    {
        // The build comes first, because it moves the finished objects from the forms to
        // finalState before the template instance is destroyed. An existing finalState is kept, so
        // a second call does not build another.
        if (showFinalState && !finalState) BuildFinalState();
        if (templateInstance) templateInstance.Destroy();
        templateInstance = null;
        if (!connectedDrillingConditon.IsAlive()) return;
        connectedDrillingConditon.RemovePipes();
        if (!disableTerrainReset) connectedDrillingConditon.ResetTerrainHeight();
    }

    private void BuildFinalState()
    {
        if (concreteLogicParents.Length == 0)
        {
            // The game was saved after the work: there is nothing to pour any more.
            TakeForms();
            foreach (KrConcreteLogicParent form in concreteLogicParents)
            {
                // InitConcrete is not called on this path, so the pose is set by hand from the
                // same offset and rotation.
                form.Transform.SetParent(Transform, keepWorld: false);
                form.Transform.SetLocalPose(offset, FormRotation);
            }
        }
        finalState = new SceneObject("FinalState", Object);
        foreach (KrConcreteLogicParent form in concreteLogicParents)
        {
            form.ShowFinalState(true);
            if (form.finalStateObject) form.finalStateObject.Transform.SetParent(finalState.Transform, keepWorld: true);
        }
    }

    public void DestroyFinalState()
    {
        if (finalState) finalState.Destroy();
        finalState = null;
    }

    /// <summary>Takes the forms away, so that a task which begins anew gets empty ones.</summary>
    public void DeleteGos()
    {
        // A form may be gone already, so each is tested before it is destroyed.
        foreach (KrConcreteLogicParent form in concreteLogicParents) if (form) form.Object.Destroy();
        concreteLogicParents = [];
        if (templateInstance) templateInstance.Destroy();
        templateInstance = null;
    }

    protected override void Release() => ClearProgressTransforms();
}
