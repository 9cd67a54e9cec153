/*
 * Reads the site's looks without changing them. Colliders and plants come from the entry in looks
 * for one fixed state, whatever state the site is in, and are null while there is no such entry.
 * The mesh nodes follow the present state instead: a locked site gives those of Pre if
 * preStateWhenLocked is set, and a state without nodes gives an empty array, not null.
 */
using Kr.Persistence;
using Kr.Pooling;

namespace Kr.Mission;

// What the delivered game never uses.
public partial class KrConstructionSite
{
    [Unused] public KrDynamicCollider[]? preCollider => looks.GetValueOrDefault(KrConstructionSiteState.Pre)?.Colliders;

    [Unused] public KrDynamicCollider[]? constructionCollider => looks.GetValueOrDefault(KrConstructionSiteState.Construction)?.Colliders;

    [Unused] public KrDynamicCollider[]? finalStateCollider => looks.GetValueOrDefault(KrConstructionSiteState.Final)?.Colliders;

    [Unused] public KrVegetationNodeData? preVeggyNode => looks.GetValueOrDefault(KrConstructionSiteState.Pre)?.Plants;

    [Unused] public KrVegetationNodeData? constructionVeggyNode => looks.GetValueOrDefault(KrConstructionSiteState.Construction)?.Plants;

    [Unused] public KrVegetationNodeData? finalStateVeggyNode => looks.GetValueOrDefault(KrConstructionSiteState.Final)?.Plants;

    /// <summary>The meshes of the present look.</summary>
    [Unused]
    public KrMeshNode[] GetCurrentMeshNodes() => (state switch
    {
        KrConstructionSiteState.Pre => preNodes,
        KrConstructionSiteState.Construction => constructionNodes,
        KrConstructionSiteState.Final when canHaveFinalState => finalStateNodes,
        KrConstructionSiteState.Locked when preStateWhenLocked => preNodes,
        _ => null,
    }) ?? [];
}
