namespace ZorvaneGameServer.Model;

/// <summary>A login. The password is the secret that this installation made for itself at its first start.</summary>
public sealed record TokenRequest(string Username, string Password);
