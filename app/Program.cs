// Writes the program's name to the console and then ends.
Console.WriteLine("Corvelle");
