/*
 * Pending is zero, so a new promise starts with it.
 */
namespace Kr;

public enum PromiseState { Pending = 0, Resolved = 1, Rejected = 2 }
