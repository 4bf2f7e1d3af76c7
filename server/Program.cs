Console.WriteLine("Brindlecove server");
