namespace Kr.Engine;

public interface IPointerEnterHook { void OnPointerEnter(PointerEvent e); }

public interface IPointerExitHook { void OnPointerExit(PointerEvent e); }

/// <summary>Makes its object the press target.</summary>
public interface IPointerDownHook { void OnPointerDown(PointerEvent e); }

public interface IPointerUpHook { void OnPointerUp(PointerEvent e); }

/// <summary>Told when the pointer is released over the object on which it was pressed.</summary>
public interface IPointerClickHook { void OnPointerClick(PointerEvent e); }

/// <summary>Told of a press that may become a drag.</summary>
public interface IPotentialDragHook { void OnPotentialDrag(PointerEvent e); }

public interface IBeginDragHook { void OnBeginDrag(PointerEvent e); }

/// <summary>Makes its object the one that is dragged.</summary>
public interface IDragHook { void OnDrag(PointerEvent e); }

public interface IEndDragHook { void OnEndDrag(PointerEvent e); }

/// <summary>Told when something dragged is let go over its object.</summary>
public interface IDropHook { void OnDrop(PointerEvent e); }

public interface IScrollHook { void OnScroll(PointerEvent e); }

public interface ISelectHook { void OnSelect(UiEvent e); }

public interface IDeselectHook { void OnDeselect(UiEvent e); }

/// <summary>Told in each frame while its object is selected; using the event keeps moves and submits from it.</summary>
public interface IUpdateSelectedHook { void OnUpdateSelected(UiEvent e); }

public interface IMoveHook { void OnMove(MoveEvent e); }

public interface ISubmitHook { void OnSubmit(UiEvent e); }

public interface ICancelHook { void OnCancel(UiEvent e); }
